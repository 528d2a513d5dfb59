/*
 * Takes link and mark tags out of a label's text and remembers which ranges of the shown text they
 * covered. Reading ShownText calls ParseIfChanged, which runs GetOutputText and TakeMarkupOut only
 * if the text, a switch or the number of emoji pictures has changed. ModifyQuads then uses the
 * ranges for colours, frames and link boxes, so the two lists and m_outputText have to come from
 * the same parse.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Client;

// Links and marks are ranges of m_OutputText, in which every UTF-16 unit has one quad.
public partial class LinkImageText
{
    private static readonly StringBuilder s_showTextBuilder = new();

    private readonly List<HrefInfo> m_hrefInfos = [];
    private readonly List<MarkInfo> m_markInfos = [];
    private string m_outputText = "";
    private (string Text, bool Links, bool Marks, int Emoji)? m_parsed;

    [GeneratedRegex(@"<href=([^>\n\s]+)>(.*?)(</href>)", RegexOptions.Singleline)]
    private static partial Regex s_HrefRegex { get; }

    /// <summary>
    /// Group 1 is the text's colour. Group 4 is what stands between "/mark" and the closing
    /// bracket, such as "#00FF00" for a green frame.
    /// </summary>
    [GeneratedRegex("<mark=(.*?)>(.*?)(</mark(.*?)>)", RegexOptions.Singleline)]
    private static partial Regex s_MarkRegex { get; }

    [GeneratedRegex("<color=(.*?)>(.*?)(</color>)", RegexOptions.Singleline)]
    private static partial Regex s_ColorContentRegex { get; }

    /// <summary>Reads the text anew, as after a change of the switches.</summary>
    public void UpdateQuadImage()
    {
        // No source equals null, so the next read of ShownText parses even an unchanged text.
        m_parsed = null;
        SetMeshDirty();
    }

    /// <summary>A "#" with six or eight hexadecimal digits, or one of eleven names; anything else is white.</summary>
    internal static Color GetColorFromStr(string value)
    {
        if (value.StartsWith('#'))
            return value.Length is 7 or 9 && Color.TryParse(value, out var color) ? color : Color.White;
        return value.ToLowerInvariant() switch
        {
            "green" => Color.Green,
            "yellow" => new Color(1, 0.92156863f, 0.015686275f),
            "red" => Color.Red,
            "cyan" => Color.Cyan,
            "black" => Color.Black,
            "clear" => Color.Clear,
            "magenta" => Color.Magenta,
            "blue" => Color.Blue,
            "grey" or "gray" => Color.Gray,
            _ => Color.White,
        };
    }

    /// <summary>Finds the links, marks and emoji of a text and gives what is left to show.</summary>
    protected virtual string GetOutputText(string input)
    {
        // Cleared before the early return below, so that an input field keeps no links of an
        // earlier text.
        m_hrefInfos.Clear();
        m_markInfos.Clear();
        input = input.Replace(' ', '\u00A0');
        if (m_supportEmojiForInput)
            return input;
        if (m_supportEmoji)
            input = m_emojiMap.Translate(input);

        // The markup goes first, since the map's indices have to count characters without tags.
        // Link and mark ranges are measured before emoji are replaced, and rely on that step
        // keeping the length.
        input = TakeMarkupOut(input);
        m_emojiMap.SetTranslatedText(input);
        return m_supportEmoji ? EmojiMap.ReplaceEmojiToSpace(input) : input;
    }

    private static Color GetHerfStringUnderLineColor(string linkText)
    {
        // Spaces are no-break spaces by now, so those are the ones removed. The first pair of
        // colour tags in the link decides, and none gives white.
        var match = s_ColorContentRegex.Match(linkText.Replace("\u00A0", "").Replace("\n", ""));
        return match.Success ? GetColorFromStr(match.Groups[1].Value) : Color.White;
    }

    private void ParseIfChanged()
    {
        // Emoji pictures arrive one by one, and a text that was set before them gets them at its next layout.
        var source = (text, m_supportHrefRegex, m_supportMark, m_supportEmoji ? s_emojiSpriteDic.Count : -1);
        if (m_parsed == source)
            return;
        m_parsed = source;
        m_outputText = GetOutputText(text);
    }

    /// <summary>
    /// Flags the tags and builds an index table instead of cutting at once, so that links and marks
    /// can nest. If "bc" in "abcd" is a link named x, its text begins at 9 in the input and its
    /// closing tag at 11; shownIndex maps these to 1 and 3, the end being exclusive.
    /// </summary>
    private string TakeMarkupOut(string input)
    {
        // Both patterns need a closing tag, so without one neither can match.
        if (!input.Contains("</", StringComparison.Ordinal))
            return input;

        var links = m_supportHrefRegex ? s_HrefRegex.Matches(input).ToArray() : [];
        var marks = m_supportMark ? s_MarkRegex.Matches(input).ToArray() : [];
        var isMarkup = new bool[input.Length];
        foreach (var match in links.Concat(marks))
        {
            isMarkup.AsSpan(match.Index..match.Groups[2].Index).Fill(true);
            isMarkup.AsSpan(match.Groups[3].Index, match.Groups[3].Length).Fill(true);
        }

        var shownIndex = new int[input.Length];
        s_showTextBuilder.Clear();
        for (var i = 0; i < input.Length; i++)
        {
            shownIndex[i] = s_showTextBuilder.Length;
            if (!isMarkup[i])
                s_showTextBuilder.Append(input[i]);
        }

        foreach (var groups in links.Select(link => link.Groups))
        {
            var color = GetHerfStringUnderLineColor(groups[2].Value);
            m_hrefInfos.Add(new HrefInfo(shownIndex[groups[2].Index], shownIndex[groups[3].Index], groups[1].Value, color));
        }

        foreach (var groups in marks.Select(mark => mark.Groups))
        {
            // A frame needs a "#": a plain closing tag gives null, while wrong digits after the
            // "#" give a white frame.
            Color? frame = groups[4].ValueSpan.StartsWith('#') ? GetColorFromStr(groups[4].Value) : null;
            var color = GetColorFromStr(groups[1].Value);
            m_markInfos.Add(new MarkInfo(shownIndex[groups[2].Index], shownIndex[groups[3].Index], color, frame));
        }

        return s_showTextBuilder.ToString();
    }

    /// <summary>A link, with one box for each line that it covers.</summary>
    private sealed record HrefInfo(int startIndex, int endIndex, string name, Color color)
    {
        public List<Rect> boxes { get; } = [];
    }

    /// <summary>
    /// The range excludes endIndex, so a mark with empty content colours nothing.
    /// </summary>
    private sealed record MarkInfo(int startIndex, int endIndex, Color color, Color? FrameColor)
    {
        public bool JustColor => FrameColor == null;
    }
}
