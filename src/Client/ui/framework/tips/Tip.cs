namespace Client;

/// <summary>A short floating message that needs no answer: <c>Tip.CreateTip(id).Show()</c>.</summary>
public sealed class Tip
{
    public string? text;
    public TipStyle style;
    public OtherAssetData? otherAssetData;
    public AllianceHelpType HelpType;

    /// <summary>Asked when the tip's turn has come; true leaves it out.</summary>
    public Func<bool>? IsNeedless;

    /// <summary>Set when the tip is displayed.</summary>
    public SceneObject? go;

    private static bool s_isInitTime;

    private Tip(string? text, TipStyle style)
    {
        InitTime();
        this.text = text;
        this.style = style;
    }

    public enum TipStyle
    {
        Top,
        Middle,
        City,
        AllianceHelp,
        Other,
    }

    public enum AllianceHelpType
    {
        Self,
        Other,
    }

    /// <summary>The seconds that the last top tip lingers after its first phase.</summary>
    public static float ShowTime { get; private set; } = 2;

    /// <summary>The seconds before a top tip scrolls or makes way, and the whole life of a middle or city tip.</summary>
    public static float QuickShowTime { get; private set; } = 1;

    public static Tip CreateTip(string? text, TipStyle style = TipStyle.Top) => new(text, style);

    public static Tip CreateTip(int languageID, TipStyle style = TipStyle.Top) => new(Text(languageID), style);

    /// <summary>A top tip with a formatted text. Mind that a literal 0 as the only argument is taken for a style.</summary>
    public static Tip CreateTip(int languageID, params object?[] args) => new(LanguageUtils.getTextFormat(languageID, args), TipStyle.Top);

    public static Tip CreateTip(OtherAssetData otherAssetData) => new(null, TipStyle.Other) { otherAssetData = otherAssetData };

    public Tip SetStyle(TipStyle style)
    {
        this.style = style;
        return this;
    }

    public Tip SetHelpType(AllianceHelpType type)
    {
        HelpType = type;
        return this;
    }

    public Tip Show()
    {
        TipManager.Instance.Enqueue(this);
        return this;
    }

    /// <summary>What is no longer true leaves before its time, or never comes.</summary>
    public void End()
    {
        IsNeedless = static () => true;
        go.OrNull()?.Get<AutoPlayAndDestroyTip>()?.PlayEndAni();
    }

    private static void InitTime()
    {
        if (s_isInitTime)
            return;

        QuickShowTime = CoreUtils.Config.upTipAnimTimeOn;
        ShowTime = CoreUtils.Config.upTipKeepLife;
        s_isInitTime = true;
    }

    /// <summary>A tip made from a template of the caller's, which the callback fills in.</summary>
    public sealed class OtherAssetData(string otherAssetName, Action<SceneObject>? callback, float showTimer = 0.5f)
    {
        public readonly string otherAssetName = otherAssetName;
        public readonly Action<SceneObject>? openCallback = callback;
        public readonly float showTimer = showTimer;
    }
}
