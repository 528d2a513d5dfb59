namespace Client;

/// <summary>The rows of <see cref="QualitySetDefine"/>.</summary>
public enum QualitySetType
{
    FPS = 1,
    DisplayUnitMultiplier,
    DisplayUnitFixedNumber,
    SlowLoadAndInstanceObjectNumberPerFrame,
    OpenGPUInstance = 6,
    CloudSystem,
    MountainFog,
    MapOrnaments,
    MapSkinMeshSkillCount,
    CloudShadow,
    FogOfWarSetting,
    MapPieceShaderBlend,
}

/// <summary>The switches of one graphics level.</summary>
public sealed record QualitySetData
{
    /// <summary>The share of a formation's figures that is drawn.</summary>
    public float DisplayUnitMultiplier { get; init; } = 1;

    /// <summary>Formations are laid out as if seen from afar.</summary>
    public bool DisplayUnitFixedNumber { get; init; }

    public int SlowLoadAndInstanceObjectNumberPerFrame { get; init; } = 20;

    public bool OpenGPUInstance { get; init; }

    public bool OpenCloudSystem { get; init; } = true;

    public bool OpenMountainFog { get; init; }

    public bool DisplayOrnamentsLod { get; init; } = true;

    /// <summary>How many costly skill effects may be alive at once; 0 for any number.</summary>
    public int MapSkinMeshCount { get; init; }

    public bool OpenCloudShadow { get; init; }

    /// <summary>Bit 0 is the fog's noise, bit 1 its upper layer.</summary>
    public int FogOfWarSetting { get; init; }

    public int MapPieceShaderBlend { get; init; }

    /// <summary>What a missing row or an unknown level does not decide keeps its default.</summary>
    public static QualitySetData Of(CoreUtils.GraphicLevel level)
    {
        int? Of(QualitySetType type) => Cell(type, (int)level);
        return new QualitySetData
        {
            DisplayUnitMultiplier = Of(QualitySetType.DisplayUnitMultiplier) / 100f ?? 1,
            DisplayUnitFixedNumber = Of(QualitySetType.DisplayUnitFixedNumber) == 0,
            SlowLoadAndInstanceObjectNumberPerFrame = Of(QualitySetType.SlowLoadAndInstanceObjectNumberPerFrame) ?? 20,
            OpenGPUInstance = Of(QualitySetType.OpenGPUInstance) == 1,
            OpenCloudSystem = Of(QualitySetType.CloudSystem) is null or 1,
            OpenMountainFog = Of(QualitySetType.MountainFog) == 1,
            DisplayOrnamentsLod = Of(QualitySetType.MapOrnaments) is null or 1,
            MapSkinMeshCount = Of(QualitySetType.MapSkinMeshSkillCount) ?? 0,
            OpenCloudShadow = Of(QualitySetType.CloudShadow) == 1,
            FogOfWarSetting = Of(QualitySetType.FogOfWarSetting) ?? 0,
            MapPieceShaderBlend = Of(QualitySetType.MapPieceShaderBlend) ?? 0,
        };
    }

    /// <summary>The columns count from 1, for low.</summary>
    internal static int? Cell(QualitySetType type, int column) => (Data.Find<QualitySetDefine>((int)type), column) switch
    {
        ({ } row, 1) => row.quality1,
        ({ } row, 2) => row.quality2,
        ({ } row, 3) => row.quality3,
        _ => null,
    };
}

/// <summary>The graphics level in force, which whatever draws or loads reads when it needs it.</summary>
public static class GraphicManager
{
    static GraphicManager() => GameLoop.Resetting += () => (QualitySetData, GraphicLevel) = (new(), CoreUtils.GraphicLevel.NONE);

    public static QualitySetData QualitySetData { get; set; } = new();

    public static CoreUtils.GraphicLevel GraphicLevel { get; set; }

    public static void SetQualitySetData(QualitySetData data) => QualitySetData = data;
}
