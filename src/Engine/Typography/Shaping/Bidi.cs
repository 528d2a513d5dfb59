/*
 * Gives each unit of a text a level from 0 to 2 and turns the levels of a line into visual order.
 * Resolve works paragraph by paragraph: ResolveNumbers settles digits and the signs around them,
 * ResolveBrackets the pairs, ResolveNeutrals the rest. The three rewrite one shared array of
 * classes in place, and each relies on what the step before has left. Reorder needs the levels
 * that Resolve has written.
 */
using static Engine.Typography.BidiClass;

namespace Engine.Typography;

/// <summary>
/// The Unicode bidirectional algorithm with direction marks and bracket pairs. Explicit embeddings and overrides are ignored, so a
/// player's name cannot turn the sentence around it. A sign before a number stays to its left, as in a label that is only a number.
/// </summary>
internal static class Bidi
{
    /// <summary>
    /// The position of a bracket in this string is its kind, so both strings must list partners at
    /// the same place.
    /// </summary>
    private const string OpeningBrackets = "([{（［｛「『【《";
    private const string ClosingBrackets = ")]}）］｝」』】》";

    /// <summary>Gives every unit its level; false when all of them run left to right.</summary>
    public static bool Resolve(Span<ShapedUnit> units, ReadOnlySpan<char> text, TextDirection direction)
    {
        // Levels then stay at the 0 that RichText.Parse leaves. A right-to-left paragraph needs
        // the work even for plain Latin, which gets level 2 there.
        if (direction != TextDirection.RightToLeft && !HasRightToLeft(text))
            return false;

        var classes = new BidiClass[text.Length];
        // A low surrogate counts as a mark, so that it takes over the class found for the whole
        // code point at its high surrogate.
        for (var i = 0; i < text.Length; i++)
            classes[i] = char.IsLowSurrogate(text[i]) ? Mark : BidiClasses.Of(Utf16.CodePointAt(text, i));

        for (var start = 0; start < text.Length;)
        {
            var lineFeed = text[start..].IndexOf('\n');
            var end = lineFeed < 0 ? text.Length : start + lineFeed + 1;
            ResolveParagraph(units[start..end], text[start..end], classes.AsSpan(start..end), direction);
            start = end;
        }

        return true;
    }

    /// <summary>Puts the indices of a line's units, given in reading order, into their order from left to right.</summary>
    public static void Reorder(ReadOnlySpan<ShapedUnit> units, Span<int> order)
    {
        // Level 2 is turned first and then again with level 1, so numbers in right-to-left text
        // read forwards: levels 1 2 2 1 give the order 0 2 1 3, then 3 1 2 0.
        for (var level = 2; level > 0; level--)
        {
            for (var start = 0; start < order.Length; start++)
            {
                var end = start;
                while (end < order.Length && units[order[end]].Level >= level)
                    end++;
                order[start..end].Reverse();
                start = end;
            }
        }
    }

    private static bool HasRightToLeft(ReadOnlySpan<char> text) =>
        text.ContainsAnyInRange('\u0590', '\u08FF') || text.ContainsAnyInRange('\uFB1D', '\uFEFE') || text.Contains('\u200F');

    private static void ResolveParagraph(Span<ShapedUnit> units, ReadOnlySpan<char> text, Span<BidiClass> classes, TextDirection direction)
    {
        var rightToLeft = direction == TextDirection.Auto ? BeginsRightToLeft(classes) : direction == TextDirection.RightToLeft;
        var paragraph = rightToLeft ? RightToLeft : LeftToRight;
        ResolveNumbers(classes, text, paragraph);
        ResolveBrackets(classes, text, paragraph);
        ResolveNeutrals(classes, paragraph);
        for (var i = 0; i < units.Length; i++)
        {
            units[i].ParagraphLevel = (byte)(rightToLeft ? 1 : 0);
            // What is still a number here gets level 2 in either kind of paragraph, and so does
            // left-to-right text in a right-to-left one.
            units[i].Level = classes[i] switch
            {
                RightToLeft => 1,
                LeftToRight when !rightToLeft => 0,
                _ => 2,
            };
        }
    }

    private static bool BeginsRightToLeft(ReadOnlySpan<BidiClass> classes)
    {
        foreach (var kind in classes)
        {
            if (kind <= ArabicLetter)
                return kind != LeftToRight;
        }

        return false;
    }

    /// <summary>The rules for weak types. They leave the two directions, the two kinds of number, and neutrals.</summary>
    private static void ResolveNumbers(Span<BidiClass> classes, ReadOnlySpan<char> text, BidiClass paragraph)
    {
        var strong = paragraph;
        // A mark copies the class already settled before it, so several in a row follow one base.
        // After an Arabic letter, European numbers count as Arabic.
        for (var i = 0; i < classes.Length; i++)
        {
            if (classes[i] == Mark)
                classes[i] = i == 0 ? Neutral : classes[i - 1];
            else if (classes[i] <= ArabicLetter)
                strong = classes[i];
            else if (classes[i] == EuropeanNumber && strong == ArabicLetter)
                classes[i] = ArabicNumber;
        }

        // A single separator between numbers of one kind joins them, as in 1.5; in 1..5 neither
        // dot has numbers on both sides.
        for (var i = 1; i < classes.Length - 1; i++)
        {
            var joins = (classes[i], classes[i - 1]) is (Separator or Sign, EuropeanNumber) or (Separator, ArabicNumber);
            if (joins && classes[i + 1] == classes[i - 1])
                classes[i] = classes[i - 1];
        }

        // The minus of -5 joins its number; in A-5 the letter before it prevents that.
        for (var i = 0; i < classes.Length - 1; i++)
        {
            if (classes[i] == Sign && IsNumber(classes[i + 1]) && (i == 0 || !char.IsLetterOrDigit(text[i - 1])))
                classes[i] = classes[i + 1];
        }

        // One index walks forwards and the other backwards, so whole runs of terminators join: 5%%
        // from the left, ##5 from the right.
        for (var i = 1; i < classes.Length; i++)
        {
            if (classes[i] == Terminator && IsNumber(classes[i - 1]))
                classes[i] = classes[i - 1];
            if (classes[^(i + 1)] == Terminator && IsNumber(classes[^i]))
                classes[^(i + 1)] = classes[^i];
        }

        // European numbers that follow left-to-right text become part of it. Arabic letters
        // mattered only to the steps above and now merge with right to left.
        strong = paragraph;
        foreach (ref var kind in classes)
        {
            if (kind <= ArabicLetter)
                strong = kind = kind == LeftToRight ? LeftToRight : RightToLeft;
            else if (kind == EuropeanNumber && strong == LeftToRight)
                kind = LeftToRight;
            else if (kind > ArabicNumber)
                kind = Neutral;
        }
    }

    private static bool IsNumber(BidiClass kind) => kind is EuropeanNumber or ArabicNumber;

    /// <summary>Gives both brackets of a pair one direction, so that they still face each other.</summary>
    private static void ResolveBrackets(Span<BidiClass> classes, ReadOnlySpan<char> text, BidiClass paragraph)
    {
        foreach (var (open, close) in BracketPairs(text))
        {
            // Content in the paragraph's direction decides at once. If only the other direction
            // occurs inside, the text before the bracket decides: in a left-to-right paragraph,
            // brackets around a Hebrew word after a Latin one stay left to right. Without either,
            // they stay neutral.
            var direction = Neutral;
            for (var i = open + 1; i < close && direction != paragraph; i++)
            {
                if (classes[i] != Neutral)
                    direction = DirectionOf(classes[i]);
            }

            if (direction != Neutral && direction != paragraph)
                direction = DirectionBefore(classes, open, paragraph);
            classes[open] = classes[close] = direction;
        }
    }

    private static List<(int Open, int Close)> BracketPairs(ReadOnlySpan<char> text)
    {
        var pairs = new List<(int Open, int Close)>();
        var open = new List<(int Kind, int Index)>();
        for (var i = 0; i < text.Length; i++)
        {
            if (OpeningBrackets.IndexOf(text[i]) is >= 0 and var opening)
                open.Add((opening, i));
            if (ClosingBrackets.IndexOf(text[i]) is not (>= 0 and var closing))
                continue;

            // The nearest open bracket of the same kind matches, and those opened after it are
            // dropped: ([)] gives only the pair 0 and 2.
            var match = open.Count - 1;
            while (match >= 0 && open[match].Kind != closing)
                match--;
            if (match < 0)
                continue;
            pairs.Add((open[match].Index, i));
            open.RemoveRange(match, open.Count - match);
        }

        // Pairs were added in the order of their closing brackets. Sorted by the opening ones, an
        // outer pair is settled before an inner one looks back at it.
        pairs.Sort();
        return pairs;
    }

    private static void ResolveNeutrals(Span<BidiClass> classes, BidiClass paragraph)
    {
        for (var start = 0; start < classes.Length; start++)
        {
            var end = start;
            while (end < classes.Length && classes[end] == Neutral)
                end++;
            if (end == start)
                continue;

            // The edges of the paragraph count as text in its direction.
            var after = end < classes.Length ? DirectionOf(classes[end]) : paragraph;
            classes[start..end].Fill(DirectionBefore(classes, start, paragraph) == after ? after : paragraph);
            start = end;
        }
    }

    private static BidiClass DirectionBefore(ReadOnlySpan<BidiClass> classes, int index, BidiClass paragraph)
    {
        while (--index >= 0)
        {
            if (classes[index] != Neutral)
                return DirectionOf(classes[index]);
        }

        return paragraph;
    }

    /// <summary>
    /// Both kinds of number count as right to left. Callers must rule out Neutral first, since it
    /// would too.
    /// </summary>
    private static BidiClass DirectionOf(BidiClass kind) => kind == LeftToRight ? LeftToRight : RightToLeft;
}
