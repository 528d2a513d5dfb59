using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Client;

public partial class LinkImageText
{
    /// <summary>The registered pictures by the emoji's own text.</summary>
    private static readonly Dictionary<string, Sprite?> s_emojiSpriteDic = [];

    // The pictures go with the engine's assets, so a restart within one process has to load them again.
    static LinkImageText()
    {
        Assets.Unmounted += Forget;

        static void Forget()
        {
            ClearEmojiDic();
            EmojiMap.IsInit = false;
        }
    }

    [field: MaybeNull]
    private EmojiMap m_emojiMap => field ??= new EmojiMap();

    /// <summary>Turns hexadecimal code points joined by "_" into text. Pieces that are no code point are left out.</summary>
    public static string ConvertStringToUnicode(string code)
    {
        var result = new StringBuilder();
        foreach (var piece in code.Split('_'))
        {
            if (int.TryParse(piece, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var codePoint) && Rune.IsValid(codePoint))
                result.Append(char.ConvertFromUtf32(codePoint));
        }

        return result.ToString();
    }

    /// <summary>Loads an emoji's picture and registers it when it has arrived.</summary>
    public static void AddEmojiData(string code, string? assetName)
    {
        var key = ConvertStringToUnicode(code);
        if (key.Length == 0 || s_emojiSpriteDic.ContainsKey(key))
            return;

        CoreUtils.assetService.LoadAssetAsync<Sprite>(string.IsNullOrEmpty(assetName) ? code : assetName, asset =>
        {
            if (asset.asset() is { } loaded)
                AddEmoji(key, loaded as Sprite);
        });
    }

    public static void AddEmoji(string key, Sprite? sprite)
    {
        s_emojiSpriteDic[key] = sprite;
        EmojiMap.AddEmojiKey(key);
    }

    public static void ClearEmojiDic()
    {
        s_emojiSpriteDic.Clear();
        EmojiMap.ClearEmojiKey();
    }

    public bool CheckEmojiSupport() => m_supportEmoji;

    /// <summary>Shows the visible part of an input field: its code form, and the same with placeholders for the codes.</summary>
    public void SetEmojiText(string translatedText, string replacedText)
    {
        m_emojiMap.SetTranslatedText(translatedText);
        text = replacedText;
        SetMeshDirty();
    }
}
