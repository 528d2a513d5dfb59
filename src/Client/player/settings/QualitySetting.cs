/*
 * Turns a stored or score-based choice of graphics level and frame rate into settings in force.
 * Init runs InitValue at once if a score is stored, and otherwise hands it to the performance
 * tester as its callback. SetGraphic and SetEnumFrameRate also store what they apply, which later
 * starts read back.
 */
using GraphicLevel = Client.CoreUtils.GraphicLevel;

namespace Client;

public enum EnumFrameRate
{
    low,
    mid,
    high,
}

/// <summary>Chooses the graphics level and the frame rate by the machine's score at first, and later as the player has set them.</summary>
public static class QualitySetting
{
    private const string ChosenKey = "InitQualitySetting", FrameRateKey = "targetFrameRate", LevelKey = "GraphicLevel";
    private const float GoodScore = 60;

    private static readonly string[] s_blendKeywords = ["_MAP_TILE_B_BLEND", "_MAP_TILE_G_BLEND", "_MAP_TILE_R_BLEND"];

    /// <summary>Below 0 until the machine has been measured.</summary>
    public static float GetPlatformScore => Preferences.GetFloat(PerformanceTester.ScoreKey, -1);

    public static EnumFrameRate GetCurrentEnumFrameRate => (EnumFrameRate)Preferences.GetInt(FrameRateKey);

    public static GraphicLevel GetGraphicLevel => (GraphicLevel)Preferences.GetInt(LevelKey);

    public static void Init()
    {
        if (GetPlatformScore >= 0)
            InitValue();
        else
            PerformanceTester.OnPerformanceTestFinished = InitValue;
    }

    public static void InitValue()
    {
        InitQualitySetData(GetPlatformScore);
        var isChosen = Preferences.GetInt(ChosenKey) != 0;
        // The stored rate counts only once ChosenKey is set. Before that the score decides: 45
        // gives low, 75 gives mid.
        SetEnumFrameRate(isChosen ? GetCurrentEnumFrameRate : IsWeak(GetPlatformScore) ? EnumFrameRate.low : EnumFrameRate.mid);
        Log.Info($"enumFrame:{GetCurrentEnumFrameRate}");
        Preferences.SetInt(ChosenKey, 1);
    }

    /// <summary>The highest level is never chosen unasked.</summary>
    public static void InitQualitySetData(float score)
    {
        if (GetGraphicLevel != GraphicLevel.NONE)
            InternalSetGraphicLevel(GetGraphicLevel);
        else
            SetGraphic(IsWeak(score) ? GraphicLevel.LOW : GraphicLevel.MEDIUM);
    }

    public static void SetEnumFrameRate(EnumFrameRate value)
    {
        // The columns count from 1 and the enum from 0, so mid, which is 1, reads quality2.
        // Without a row the present rate stays.
        Time.TargetFrameRate = QualitySetData.Cell(QualitySetType.FPS, (int)value + 1) ?? Time.TargetFrameRate;
        Preferences.SetInt(FrameRateKey, (int)value);
    }

    public static void SetGraphic(GraphicLevel value)
    {
        Preferences.SetInt(LevelKey, (int)value);
        InternalSetGraphicLevel(value);
    }

    /// <summary>Applies a level without storing it.</summary>
    public static void InternalSetGraphicLevel(GraphicLevel level)
    {
        var switches = QualitySetData.Of(level);
        GraphicManager.SetQualitySetData(switches);
        GraphicManager.GraphicLevel = level;
        ObjctPoolAutoDespawn.MaxSkinMeshSkillCount = switches.MapSkinMeshCount;
        SetMapTileBlend(switches.MapPieceShaderBlend);
        // Without an instance, or without the fog's mediator below, these steps are skipped, but
        // the values remain readable in GraphicManager.
        PostRenderBehaviour.Instance?.SetEnabledDynamicResolution(level != GraphicLevel.HIGH);
        PostRenderBehaviour.Instance?.SetEnabledMountainFogBorder(switches.OpenMountainFog);
        PostRenderBehaviour.Instance?.SetEnabledCloudShadowMoving(switches.OpenCloudShadow);
        FindMediator<FogSystemMediator>()?.ChangeFogSettings(switches.FogOfWarSetting);
    }

    /// <summary>
    /// Each bit drives the keyword at its index: 5 turns B and R on and G off, and 0 turns off all
    /// three.
    /// </summary>
    public static void SetMapTileBlend(int blendArg)
    {
        foreach (var (bit, keyword) in s_blendKeywords.Index())
            ShaderGlobals.SetKeyword(keyword, (blendArg & (1 << bit)) != 0);
    }

    /// <summary>
    /// A score of 0 or less, such as the -1 of an unmeasured machine, does not count as weak and
    /// leads to the middle choices.
    /// </summary>
    private static bool IsWeak(float score) => score is > 0 and < GoodScore;
}
