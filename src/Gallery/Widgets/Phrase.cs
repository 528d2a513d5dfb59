using Engine.UI;
using Tables;

namespace Gallery;

/// <summary>A label that carries its own translations, since the gallery has no text tables.</summary>
public sealed class Phrase : Text
{
    public string? Chinese { get; set; }

    public string? Arabic { get; set; }

    public void Translate(SystemLanguage language) => text = language switch
    {
        SystemLanguage.Arabic => Arabic,
        SystemLanguage.Chinese or SystemLanguage.ChineseSimplified or SystemLanguage.ChineseTraditional => Chinese,
        _ => null,
    } ?? text;
}
