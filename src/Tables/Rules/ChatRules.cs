using System.Globalization;
using System.Text.RegularExpressions;

namespace Tables;

/// <summary>What the chat's window and the server measure alike.</summary>
public static class ChatRules
{
    // Without backtracking, a long run of unfinished mentions costs no more than its length.
    private static readonly Regex s_mention = new(@"#@At&(.*?)\|[0-9]{1,9}#", RegexOptions.NonBacktracking);

    /// <summary>An emoji counts as one character, of however many it is made, and a mention as the name that the reader sees.</summary>
    public static int LengthOf(string text) => new StringInfo(s_mention.Replace(text, "@$1")).LengthInTextElements;
}
