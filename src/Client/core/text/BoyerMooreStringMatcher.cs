namespace Client;

/// <summary>Finds one word in texts, ignoring letter case, by the Boyer–Moore search with both of its shift tables.</summary>
public sealed class BoyerMooreStringMatcher
{
    private const char dstringmin = '\u4e00';
    private const char dstringmax = '\u9fff';

    private char[] m_characters = [];
    private int[] m_badCharactorShifts = [];
    private int[] m_goodSuffixShifts = [];

    public BoyerMooreStringMatcher(string word)
    {
        ArgumentException.ThrowIfNullOrEmpty(word);
        Pattern = string.Concat(word.Select(char.ToLowerInvariant));
        BuildBadCharactorHeuristic();
        BuildGoodSuffixHeuristic();
    }

    public string Pattern { get; private set; }

    public static bool IsChinese(char unit) => unit is >= dstringmin and < dstringmax;

    /// <summary>Whether the unit can stand beside a whole word.</summary>
    public static bool CheckWord(char unit) =>
        char.IsWhiteSpace(unit) || char.IsSymbol(unit) || char.IsPunctuation(unit) || IsChinese(unit);

    /// <summary>Whether the word occurs; with <paramref name="Accurate"/>, only as a whole word.</summary>
    public bool TryMatch(ReadOnlySpan<char> text, bool Accurate = false) => Find(text, 0, Accurate) >= 0;

    /// <summary>The text with every unit of every occurrence replaced by "*".</summary>
    public string CheckAndRePlace(string text, bool Accurate = false)
    {
        if (!TryMatch(text, Accurate))
            return text;

        var units = text.ToCharArray();
        CheckAndRePlace(units, Accurate);
        return new string(units);
    }

    /// <summary>Masks in place, so an occurrence that overlaps a masked one no longer matches.</summary>
    public void CheckAndRePlace(char[] text, bool Accurate = false)
    {
        for (var at = Find(text, 0, Accurate); at >= 0; at = Find(text, at + m_goodSuffixShifts[0], Accurate))
            text.AsSpan(at, Pattern.Length).Fill('*');
    }

    public int GetBadCharacterShift(char unit)
    {
        var index = Array.IndexOf(m_characters, unit);
        return index < 0 ? Pattern.Length : m_badCharactorShifts[index];
    }

    /// <summary>For each position, the length of the longest suffix of the word that ends there.</summary>
    public int[] GetSuffixLengthArray()
    {
        var last = Pattern.Length - 1;
        var lengths = new int[Pattern.Length];
        for (var end = 0; end <= last; end++)
        {
            while (lengths[end] <= end && Pattern[end - lengths[end]] == Pattern[last - lengths[end]])
                lengths[end]++;
        }

        return lengths;
    }

    /// <summary>Frees the tables; the matcher must not be used afterwards.</summary>
    public void UnLoad()
    {
        Pattern = "";
        m_characters = [];
        m_badCharactorShifts = [];
        m_goodSuffixShifts = [];
    }

    private int Find(ReadOnlySpan<char> text, int start, bool wholeWord)
    {
        var last = Pattern.Length - 1;
        while (start + last < text.Length)
        {
            var j = last;
            while (j >= 0 && Pattern[j] == char.ToLowerInvariant(text[start + j]))
                j--;

            if (j >= 0)
                start += Math.Max(m_goodSuffixShifts[j], GetBadCharacterShift(char.ToLowerInvariant(text[start + j])) - (last - j));
            else if (!wholeWord || StandsAlone(text, start))
                return start;
            else
                start += m_goodSuffixShifts[0];
        }

        return -1;
    }

    private bool StandsAlone(ReadOnlySpan<char> text, int start)
    {
        var end = start + Pattern.Length;
        return (start == 0 || CheckWord(text[start - 1])) && (end == text.Length || CheckWord(text[end]));
    }

    private void BuildBadCharactorHeuristic()
    {
        m_characters = [.. Pattern.Distinct()];
        m_badCharactorShifts = Array.ConvertAll(m_characters, unit => Pattern.Length - 1 - Pattern.LastIndexOf(unit));
    }

    private void BuildGoodSuffixHeuristic()
    {
        var last = Pattern.Length - 1;
        var suffixes = GetSuffixLengthArray();
        m_goodSuffixShifts = new int[Pattern.Length];
        Array.Fill(m_goodSuffixShifts, Pattern.Length);

        // Where only a prefix of the word can line up with what has matched.
        var filled = 0;
        for (var i = last; i >= 0; i--)
        {
            if (suffixes[i] != i + 1)
                continue;
            for (; filled < last - i; filled++)
                m_goodSuffixShifts[filled] = last - i;
        }

        // Where what has matched occurs again inside the word.
        for (var i = 0; i < last; i++)
            m_goodSuffixShifts[last - suffixes[i]] = last - i;
    }
}
