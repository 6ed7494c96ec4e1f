/*
 * Plays three clips in turn that carry the same mark. show starts the first and a timer; the stop
 * callbacks of the first two lead to playStaying, so the middle clip repeats until hide changes to
 * the closing one. At its end gone reports and removes the notice.
 */
#include "talvek/ui/animation/level_open_animation.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/text/string_table.h"

namespace talvek {

LevelOpenAnimation::LevelOpenAnimation(Form form) {
    const auto* mark = form == Form::bottom ? "LevelOpenBottomMc" : "LevelOpenMc";
    showAni_ = makeClip("LevelOpenShowAni", mark);
    ani_ = makeClip("LevelOpenAni", mark);
    hideAni_ = makeClip("LevelOpenHideAni", mark);
    showAni_->registerStopCallback({this, &LevelOpenAnimation::playStaying});
    ani_->registerStopCallback({this, &LevelOpenAnimation::playStaying});
    hideAni_->registerStopCallback({this, &LevelOpenAnimation::gone});
}

LevelOpenAnimation::ClipPointer LevelOpenAnimation::makeClip(std::string_view symbol, std::string_view mark) {
    auto clip = stage::make<UIAnimation>(symbol);
    clip->setWhenAdded(UIAnimation::WhenAdded::wait);
    const auto content = stage::World::current().get<stage::Symbols>().create(mark);
    auto& level = content->child<ShareNumber>("level");
    // The words stand before the number in English, and behind it in the other languages.
    const bool isEnglish = StringTable::language() == StringTable::EN;
    level.setX(isEnglish ? 155 : 65);
    content->child("wordsBefore").setVisible(isEnglish);
    content->child("wordsBehind").setVisible(!isEnglish);
    level.setStyle(ShareNumberConst::NUMBER_PIXELS_28);
    level.setAlign(ShareNumberConst::ALIGN_RIGHT);
    level.setColor(0x00FF00);
    // play finds the number by this name, in the path openMc.mark.level.
    content->setName("mark");
    auto& holder = clip->child("openMc");
    DisplayUtil::replaceContent(holder, content);
    return clip;
}

// The level goes in here and not in makeClip, because setNeedLevel can be called only after the
// constructor has made the clips.
void LevelOpenAnimation::play(const ClipPointer& clip) {
    removeChildren();
    clip->child<ShareNumber>("openMc.mark.level").setNumber(openLevel_);
    addChild(clip);
    clip->playUIAni();
}

void LevelOpenAnimation::show() {
    play(showAni_);
    waiting_ = GlobalTimer::instance().addCallback({this, &LevelOpenAnimation::hide}, stay,
                                                   GlobalTimer::Repeat::once);
}

void LevelOpenAnimation::playStaying() {
    play(ani_);
}

void LevelOpenAnimation::hide() {
    // When hide is called ahead of its time, the timer must not call it again.
    GlobalTimer::instance().removeCallback(waiting_);
    // Without their callbacks neither clip can bring the staying one back in place of the closing
    // one.
    for (const auto& clip : {showAni_, ani_}) clip->registerStopCallback({});
    play(hideAni_);
}

void LevelOpenAnimation::gone() {
    const auto self = shared_from_this();  // the parent may be the last to hold it
    stopCallback_();
    removeFromParent();
}

}  // namespace talvek
