namespace Client;

/// <summary>Finds and masks banned words. Strings cannot change, so the masking operations hand back the masked text.</summary>
public static class BannedWord
{
    private const int WordsBuiltAtOnce = 200;
    private const int WordsAppliedAtOnce = 1200;
    private const double PauseSeconds = 0.03;

    private static BoyerMooreStringMatcher[]? s_bMStringArray;
    private static BoyerMooreStringMatcher[]? s_chatStringArray;
    private static Task s_building = Task.CompletedTask;
    private static bool s_isInited;

    // A restart drops the timers, and with them a build that was under way; and its hot fix may have brought other words.
    static BannedWord()
    {
        Assets.Unmounted += Forget;

        static void Forget()
        {
            s_bMStringArray = s_chatStringArray = null;
            s_building = Task.CompletedTask;
            s_isInited = false;
        }
    }

    public static bool HasInited() => s_isInited;

    /// <summary>Builds the main list, once. Blank words are passed over.</summary>
    public static void InitBadWord(IEnumerable<string> words)
    {
        if (s_bMStringArray != null)
            return;

        s_bMStringArray = Compile(words);
        s_isInited = true;
    }

    /// <summary>As <see cref="InitBadWord"/>, with pauses in which the game goes on.</summary>
    public static Task InitBadWordAsync(IEnumerable<string> words) =>
        s_bMStringArray != null ? Task.CompletedTask : s_building = Build(words);

    /// <summary>Builds the list of words that are banned in the chat alone, once.</summary>
    public static void InitChatWord(IEnumerable<string> words) => s_chatStringArray ??= Compile(words);

    /// <summary>While the main list is not built, nothing can be cleared: every text then counts as banned.</summary>
    public static bool ChackHasBannedWord(string text) => !s_isInited || Occurs(s_bMStringArray, text);

    public static bool CheckChatHasBannedWord(string text) => Occurs(s_chatStringArray, text) || ChackHasBannedWord(text);

    /// <summary>The text masked with the main list; unchanged while that is not built.</summary>
    public static string CheckBannedWord(string text) => s_isInited ? Mask(s_bMStringArray, text) : text;

    /// <summary>Masks in place, beginning with the second word of the main list.</summary>
    public static void CheckBannedWord(char[] text)
    {
        if (!s_isInited)
            return;

        foreach (var matcher in s_bMStringArray!.Skip(1))
            matcher.CheckAndRePlace(text);
    }

    public static string CheckChatBannedWord(string text) => CheckBannedWord(Mask(s_chatStringArray, text));

    /// <summary>Masks with pauses and hands the result to the callback, which always comes: mail is sent from it.</summary>
    public static async Task CheckBannedWordAsync(string text, Action<string>? callback)
    {
        await s_building;
        var matchers = s_bMStringArray ?? [];
        for (var i = 0; i < matchers.Length; i++)
        {
            text = matchers[i].CheckAndRePlace(text);
            if ((i + 1) % WordsAppliedAtOnce == 0)
                await Pause();
        }

        // Nobody looks at the task, so an error of the callback would vanish with it.
        Guard.Run(callback, text);
    }

    /// <summary>Replaces each run of two or more "*".</summary>
    public static string ReplaceBannedWord(string origin, string replacement) =>
        System.Text.RegularExpressions.Regex.Replace(origin, @"\*{2,}", _ => replacement);

    private static async Task Build(IEnumerable<string> words)
    {
        var usable = Usable(words).ToArray();
        var matchers = s_bMStringArray = new BoyerMooreStringMatcher[usable.Length];
        for (var i = 0; i < usable.Length; i++)
        {
            matchers[i] = new BoyerMooreStringMatcher(usable[i]);
            if (i > 0 && i % WordsBuiltAtOnce == 0)
                await Pause();
        }

        s_isInited = true;
    }

    private static Task Pause()
    {
        var over = new TaskCompletionSource();
        Timer.Start(PauseSeconds, over.SetResult, realTime: true);
        return over.Task;
    }

    // The word file is split at carriage returns, which leaves line feeds behind, and an empty piece at its end.
    private static IEnumerable<string> Usable(IEnumerable<string> words) =>
        words.Where(word => !string.IsNullOrWhiteSpace(word)).Select(word => word.Trim('\r', '\n'));

    private static BoyerMooreStringMatcher[] Compile(IEnumerable<string> words) =>
        [.. Usable(words).Select(word => new BoyerMooreStringMatcher(word))];

    private static bool Occurs(BoyerMooreStringMatcher[]? matchers, string text) =>
        matchers?.Any(matcher => matcher.TryMatch(text)) == true;

    private static string Mask(BoyerMooreStringMatcher[]? matchers, string text) =>
        (matchers ?? []).Aggregate(text, (masked, matcher) => matcher.CheckAndRePlace(masked));
}
