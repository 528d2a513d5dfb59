using System.Globalization;
using Engine.Typography;
using Engine.UI;

namespace Client;

/// <summary>The player's language and its texts. A language is a number of <see cref="SystemLanguage"/>.</summary>
public static class LanguageUtils
{
    private const string PreferenceKey = "CurrentLanguage";
    private const string UIRootPath = "ClientApp/UIRoot";
    private const string VoiceLanguage = "Japanese";
    private const int Unchosen = (int)SystemLanguage.Unknown;
    private const int UsualArguments = 3;

    private static int s_language = Unchosen;

    private static (int Language, CountForms Filler) s_filler = (Unchosen, FillerOf(Unchosen));

    static LanguageUtils() => GameLoop.Resetting += () => (s_language, LayoutGroup.IsMirrored) = (Unchosen, false);

    /// <summary>How the current language writes numbers, dates and lists for the player to read.</summary>
    public static CultureInfo Culture => LanguageCultures.Of(s_language);

    /// <summary>The current language as it stands. Any thread may ask for it.</summary>
    public static SystemLanguage Current => (SystemLanguage)s_language;

    /// <summary>The current language; while none is chosen, the stored one becomes it.</summary>
    public static int GetLanguage()
    {
        if (s_language == Unchosen)
            s_language = Preferences.GetInt(PreferenceKey, Unchosen);
        return s_language;
    }

    /// <summary>Switches the texts, those on screen included. The choice is remembered only by <see cref="SaveCache"/>.</summary>
    public static void SetLanguage(int number)
    {
        // GetLanguage can make a language current without telling the data service, so its table may be another's.
        var loaded = DataService.GetTableName(typeof(LanguageSplitDefine));
        CoreUtils.dataService.SetSplitLanguage(number);
        if (number != s_language || loaded != DataService.GetTableName(typeof(LanguageSplitDefine)))
            CoreUtils.dataService.RemoveRecord(typeof(LanguageSplitDefine));
        s_language = number;
        RefreshLabels();
        if (number != Unchosen)
            CoreUtils.audioService?.WwSetLanguage(VoiceLanguage);
    }

    public static void SaveCache() => Preferences.SetInt(PreferenceKey, s_language);

    public static void LoadCache() => SetLanguage(Preferences.GetInt(PreferenceKey, Unchosen));

    public static void ClearCache() => Preferences.Delete(PreferenceKey);

    /// <summary>Whether windows use their mirrored layouts.</summary>
    public static bool IsArabic() => s_language == (int)SystemLanguage.Arabic;

    public static string getText(int id) => CoreUtils.dataService.QueryRecord<LanguageSplitDefine>(id)?.SplitValue ?? $"Not Found:{id}";

    /// <summary>The text with its placeholders filled. If they do not fit the arguments, that is logged and it comes as it is.</summary>
    public static string getTextFormat(int id, params ReadOnlySpan<object?> arguments)
    {
        var text = getText(id);
        try
        {
            return string.Format(Filler(), text, arguments);
        }
        catch (FormatException)
        {
            Log.Error($" {id}:{text} 语言包格式错误 ");
            return text;
        }
    }

    /// <summary>Without this form an array of texts would count as one argument.</summary>
    public static string getTextFormat(int id, object?[] arguments) => getTextFormat(id, new ReadOnlySpan<object?>(arguments));

    /// <summary>The text that a cell or a message names as an id followed by its arguments.</summary>
    public static string getTextFormat(IReadOnlyList<string>? items)
    {
        if (items == null || items.Count == 0)
            return "";
        if (!int.TryParse(items[0], CultureInfo.InvariantCulture, out var id))
        {
            Log.Error($" {items[0]}:语言包格式错误 ");
            return "";
        }

        if (items.Count == 1)
            return getText(id);
        if (items.Count - 1 > UsualArguments)
            Log.Info($"{id}:语言包格式化参数大于3个，请注意!");
        return getTextFormat(id, items.Skip(1).Select(Localized).ToArray<object?>());
    }

    /// <summary>The text with a placeholder that has a name filled, such as "{p3}". It may give forms for a count.</summary>
    public static string Fill(this string text, string name, string value) => Filler().Fill(text, name, value);

    /// <summary>Cells have "2,000" and "1.5" in every language.</summary>
    private static string Localized(string cell) =>
        cell.AsSpan().ContainsAny(',', '.') && decimal.TryParse(cell, NumberStyles.Number, CultureInfo.InvariantCulture, out var number)
            ? number.ToString("#,0.####", Culture)
            : cell;

    private static CountForms Filler()
    {
        if (s_filler.Language != s_language)
            s_filler = (s_language, FillerOf(s_language));
        return s_filler.Filler;
    }

    private static CountForms FillerOf(int language) => new(LanguageCultures.Of(language), language == (int)SystemLanguage.Arabic);

    private static void RefreshLabels()
    {
        LayoutGroup.IsMirrored = IsArabic();
        Font.HanForms = (SystemLanguage)s_language switch
        {
            SystemLanguage.Japanese => HanForms.Japanese,
            SystemLanguage.Korean => HanForms.Korean,
            _ => HanForms.Chinese,
        };
        foreach (var label in Scene.Find(UIRootPath)?.GetAllInChildren<LanguageText>() ?? Scene.FindComponents<LanguageText>())
        {
            label.UpdateLanguage();
            label.SetMeshDirty();
        }
    }
}
