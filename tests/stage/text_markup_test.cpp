/*
 * Tests the reading of markup into plain text and styled runs, and the escaping that undoes it.
 * Both tests turn the result into one string, so that a case is a pair of strings and a failure
 * shows text and styles together.
 */
#include "stage/text_markup.h"

namespace stage {
namespace {

// Writes the text, then for each run a bar, the words it covers and the parts of its format that
// are set, in a fixed order. Colours come out as decimal numbers: size 30 and #0000ff on "5" give
// " |5 30 255". Text without runs comes out unchanged.
std::string described(const StyledText& styled) {
    std::string result = styled.text;
    for (const StyledText::Run& run : styled.runs) {
        const TextFormat& format = run.format;
        result += " |" + styled.text.substr(run.begin, run.end - run.begin);
        if (format.bold) result += " bold";
        if (format.italic) result += " italic";
        if (format.underline) result += " underline";
        if (format.font) result += " " + *format.font;
        if (format.size) result += " " + std::to_string(static_cast<int>(*format.size));
        if (format.colour) result += " " + std::to_string(format.colour->rgb());
    }
    return result;
}

TEST(TextMarkup, IsReadLenientlyAndLosesNoWord) {
    // An inner tag overrides only what it names, and a closing tag ends its own style even when
    // others opened later are still open. Values that can't be used are dropped, so a tag with
    // nothing else leaves no run. What is no tag or entity stays as typed.
    const struct {
        const char *markup, *expected;
    } cases[] = {
        // what translators write
        {"Pay <font color='#0000ff' size=\"30\">5</font> gold", "Pay 5 gold |5 30 255"},
        {"<FONT FACE=Title COLOR = 0x000010>a</FONT>", "a |a Title 16"},
        {"<b>a<i>b</i></b>c", "abc |a bold |b bold italic"},
        {"<font size='20'><font size='30'>a</font>b</font>", "ab |a 30 |b 20"},
        {"a<br>b<br/>c<br />d\ne\rf\r\ng\\nh", "a\nb\nc\nd\ne\nf\ng\nh"},
        {"<p>a</p><p><u>b</u></p>c<p></p>", "a\nb\nc |b underline"},
        {"1 &lt; 2 &amp;&amp; &#65;&#x4E2D;&nbsp;&quot;", "1 < 2 && A中\u00A0\""},
        // what goes wrong
        {"<font color='#0000ff'>a<font>b", "ab |a 255 |b 255"},
        {"<b>a<i>b</b>c</i>d", "abcd |a bold |b bold italic |c italic"},
        {"a</b></font>b", "ab"},
        {"a > b, a < b, <3, <", "a > b, a < b, <3, <"},
        {"a <b and never closed", "a <b and never closed"},
        {"<font color='#0000ff>a</font>b", "ab |a 255"},
        {"<font color='red' size='-4' size='1e99'>a</font>", "a"},
        {"AT&T & &unknown; &#xD800; &#0;", "AT&T & &unknown; &#xD800; &#0;"},
        // what has no place in a text
        {"<img src='http://a.b/c.png'/>a<a href=\"x>y\">b</a><!-- c --><script>d</script>", "abd"},
    };
    for (const auto& [markup, expected] : cases) EXPECT_EQ(described(readMarkup(markup)), expected) << markup;
}

TEST(TextMarkup, ShowsEscapedTextAsItWasTyped) {
    // A backslash followed by n would be read as a line break, so escaping must cover it, as well
    // as entities that are already in the text.
    for (const char* typed : {"<b>Lu Bu</b>", "a&lt;b", "C:\\new", "&#92;n", "刘备 > 曹操"}) {
        EXPECT_EQ(described(readMarkup(escapeMarkup(typed))), typed);
    }
}

}  // namespace
}  // namespace stage
