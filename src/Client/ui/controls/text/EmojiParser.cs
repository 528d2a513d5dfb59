/*
 * Runs a state machine over the code points of a text, so that an emoji made of several comes out
 * as one CharacterNode. Parse decodes a code point and Step decides from the state whether it
 * extends the current node or ends it. One that merely ends a node is not consumed: it is decoded
 * again as the start of the next. Each parse begins with Reset, which returns the earlier nodes to
 * a static pool. EmojiMap derives from this class to swap the marked nodes for its codes.
 */
namespace Client;

/// <summary>Cuts a text into user-perceived characters and marks those that are emoji.</summary>
public class EmojiParser
{
    /// <summary>The lowest bit says that the character being built is a complete emoji if it ends here.</summary>
    [Flags]
    public enum EmojiState
    {
        STATE_DEFAULT = 0,
        STATE_EMOJI = 0x1,
        /// <summary>
        /// A digit waits here for a modifier: "1" alone ends as a plain character, while 0x31
        /// 0xFE0F 0x20E3 becomes one emoji of 3 units.
        /// </summary>
        STATE_PRE_EMOJI = 0x10,
        STATE_NATIONAL_FLAG = 0x101,
        STATE_EMOJI_MODIFIER = 0x1001,
        STATE_EMOJI_JOIN = 0x10000,
    }

    private const int MIN_SUPPLEMENTARY_CODE_POINT = 0x10000;
    private const int Joiner = 0x200D;
    private const int ModifierBlack = 0xFE0E;
    private const int ModifierColorFul = 0xFE0F;
    private const int ModifierKeyCap = 0x20E3;
    private const int ModifierTagRange_0 = 0xE0020;
    private const int ModifierTagRange_1 = 0xE007F;
    private const int ModifierSkinTone_0 = 0x1F3FB;
    private const int ModifierSkinTone_1 = 0x1F3FC;
    private const int ModifierSkinTone_2 = 0x1F3FD;
    private const int ModifierSkinTone_3 = 0x1F3FE;
    private const int ModifierSkinTone_4 = 0x1F3FF;

    /// <summary>
    /// Shared by all parsers: a released node may be reused by another one, so a node kept beyond
    /// the next parse can change under its holder.
    /// </summary>
    private static readonly Stack<CharacterNode> s_nodePool = [];

    private static readonly int[] s_emojiModifiers =
    [
        ModifierKeyCap, ModifierBlack, ModifierColorFul,
        ModifierSkinTone_0, ModifierSkinTone_1, ModifierSkinTone_2, ModifierSkinTone_3, ModifierSkinTone_4,
    ];

    private readonly List<CharacterNode> m_charUnitList = [];
    /// <summary>
    /// In UTF-16 units, and moved on only when a code point is taken into the current node.
    /// </summary>
    private int m_currentIndex;
    private int m_currentCodePoint;
    private int m_currentCodeLength;
    private CharacterNode m_currentChar = new();
    private EmojiState m_currentState;

    public static bool IsEmojiCodePoint(int codePoint) =>
        codePoint is (>= 0x1F200 and <= 0x1FFFF) or (>= 0x2500 and <= 0x2FFF) || IsSpecialSymbol(codePoint);

    public static bool IsSpecialSymbol(int codePoint) => codePoint is 0x00A9 or 0x00AE or 0x2122 or 0x3030 or 0x303D or 0x3297 or 0x3299;

    /// <summary>Whether a field without emoji support keeps this UTF-16 unit out.</summary>
    public static bool IsEmojiSingleChar(int codePoint) => codePoint is > 0xD7FF or (>= 0x2500 and <= 0x2FFF) || IsSpecialSymbol(codePoint);

    /// <summary>
    /// Ends just below EmojiMap.EMOJI_SEQ_START, so the codes given out from there parse as plain
    /// characters and Translate keeps them.
    /// </summary>
    public static bool IsCustomEmojiPoint(int codePoint) => codePoint is >= 0xE000 and <= 0xE02F;

    public static bool IsRegionIndicator(int codePoint) => codePoint is >= 0x1F000 and <= 0x1F1FF;

    /// <summary>Characters that are emoji only when a modifier follows.</summary>
    public static bool MaybeEmojiCodePoint(int codePoint) =>
        codePoint is '#' or (>= '0' and <= '9') or (>= 0x2900 and <= 0x297F) or (>= 0x2B00 and <= 0x2BFF);

    /// <summary>
    /// The tags let a black flag, five tag letters and the end tag form one emoji of 7 code points,
    /// or 14 units.
    /// </summary>
    public static bool IsEmojiModifier(int codePoint) =>
        codePoint is >= ModifierTagRange_0 and <= ModifierTagRange_1 || s_emojiModifiers.Contains(codePoint);

    public static int GetCharLength(int codePoint) => codePoint < MIN_SUPPLEMENTARY_CODE_POINT ? 1 : 2;

    /// <summary>Parses the text, or only its first <paramref name="end"/> characters.</summary>
    /// <exception cref="ArgumentException">The text holds half a surrogate pair.</exception>
    public void Parse(string text, int end = -1)
    {
        Reset();
        if (end == -1)
            end = text.Length;

        // The limit counts finished characters. By default it equals the number of units, which
        // the characters can never exceed.
        while (m_currentIndex < text.Length && m_charUnitList.Count < end)
        {
            m_currentCodePoint = char.ConvertToUtf32(text, m_currentIndex);
            m_currentCodeLength = GetCharLength(m_currentCodePoint);
            Step();
        }

        // The text may end inside a character. A waiting "#" or a trailing joiner lacks the lowest
        // bit and is not marked.
        if (m_currentState.HasFlag(EmojiState.STATE_EMOJI))
            AssertEmoji();
        EndChar();
    }

    /// <summary>The result of the last parse, valid until the next.</summary>
    public IReadOnlyList<CharacterNode> GetCharacterList() => m_charUnitList;

    public int GetCurrentCharSize() => m_charUnitList.Count;

    public void Reset()
    {
        foreach (var node in m_charUnitList)
            OnReleaseCharacterNode(node);
        m_charUnitList.Clear();
        m_currentIndex = 0;
        // A parse that threw on half a surrogate pair leaves a partly built node behind, which
        // must not leak into this one.
        m_currentChar.Clear();
        m_currentState = EmojiState.STATE_DEFAULT;
    }

    private static void OnReleaseCharacterNode(CharacterNode node)
    {
        node.Clear();
        s_nodePool.Push(node);
    }

    private void Step()
    {
        switch (m_currentState)
        {
            case EmojiState.STATE_DEFAULT:
                BeginChar();
                break;
            // 0x1F468 0x200D 0x1F469 goes from emoji to join and back to emoji, giving one node of
            // 2 + 1 + 2 = 5 units.
            case EmojiState.STATE_EMOJI or EmojiState.STATE_EMOJI_MODIFIER when m_currentCodePoint == Joiner:
                Enter(EmojiState.STATE_EMOJI_JOIN);
                break;
            case EmojiState.STATE_EMOJI or EmojiState.STATE_EMOJI_MODIFIER or EmojiState.STATE_PRE_EMOJI
                when IsEmojiModifier(m_currentCodePoint):
                Enter(EmojiState.STATE_EMOJI_MODIFIER);
                break;
            case EmojiState.STATE_PRE_EMOJI:
                EndChar();
                break;
            case EmojiState.STATE_EMOJI_JOIN when IsEmojiCodePoint(m_currentCodePoint):
                Enter(EmojiState.STATE_EMOJI);
                break;
            case EmojiState.STATE_EMOJI_JOIN:
                // What follows cannot be joined, so the joiner is given back and read next as a
                // character of its own.
                MoveToPrev();
                EndChar();
                break;
            default:
                // Two indicators make one flag of 4 units; a third starts another character.
                if (m_currentState == EmojiState.STATE_NATIONAL_FLAG && IsRegionIndicator(m_currentCodePoint))
                    MoveToNext();
                AssertEmoji();
                EndChar();
                break;
        }
    }

    private void BeginChar()
    {
        // Must come first: 0x2900 to 0x297F and 0x2B00 to 0x2BFF also pass IsEmojiCodePoint, which
        // would make them emoji without a modifier.
        if (MaybeEmojiCodePoint(m_currentCodePoint))
        {
            Enter(EmojiState.STATE_PRE_EMOJI);
        }
        else if (IsRegionIndicator(m_currentCodePoint))
        {
            Enter(EmojiState.STATE_NATIONAL_FLAG);
        }
        else if (IsEmojiCodePoint(m_currentCodePoint) || IsCustomEmojiPoint(m_currentCodePoint))
        {
            Enter(EmojiState.STATE_EMOJI);
        }
        else
        {
            // The character is still kept as one plain node of 2 units, which Translate turns into
            // a space.
            if (m_currentCodeLength > 1)
                Log.Error($"非emoji字符，但是字符大小超过一个char,codepoint:{m_currentCodePoint}");
            MoveToNext();
            EndChar();
        }
    }

    private void Enter(EmojiState state)
    {
        m_currentState = state;
        MoveToNext();
    }

    private void AssertEmoji() => m_currentChar.isEmoji = true;

    private void MoveToNext()
    {
        m_currentChar.codePoint.Add(m_currentCodePoint);
        m_currentChar.charLength += m_currentCodeLength;
        m_currentIndex += m_currentCodeLength;
    }

    private void MoveToPrev()
    {
        // Measured from the code point being removed, as m_currentCodeLength already belongs to
        // the one after it.
        var length = GetCharLength(m_currentChar.codePoint[^1]);
        m_currentChar.codePoint.RemoveAt(m_currentChar.codePoint.Count - 1);
        m_currentChar.charLength -= length;
        m_currentIndex -= length;
    }

    private void EndChar()
    {
        m_currentState = EmojiState.STATE_DEFAULT;
        // Nothing is open when the last step of a parse has already ended its character, or when
        // the text is empty.
        if (m_currentChar.codePoint.Count == 0)
            return;
        m_charUnitList.Add(m_currentChar);
        m_currentChar = s_nodePool.TryPop(out var node) ? node : new CharacterNode();
        m_currentChar.startIndex = m_currentIndex;
    }
}
