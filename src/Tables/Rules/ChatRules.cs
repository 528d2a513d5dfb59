using System.Globalization;

namespace Tables;

/// <summary>What the chat's window and the server measure alike.</summary>
public static class ChatRules
{
    /// <summary>An emoji counts as one character, of however many it is made.</summary>
    public static int LengthOf(string text) => new StringInfo(text).LengthInTextElements;
}
