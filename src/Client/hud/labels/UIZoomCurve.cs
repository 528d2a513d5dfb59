using static Client.TerrainUIItem.TerrainUIType;

namespace Client;

/// <summary>
/// How large the labels of the map are at each zoom, and how far each kind stands from its object: in client units, which are added to
/// both height and depth. A curve that the scene does not set is 0.
/// </summary>
public sealed class UIZoomCurve : Component
{
    public Curve? AllUIScaleCurve, AllUIScaleCurve3D;
    public Curve? CastleTitleOffsetCurve, CastleTitleOffsetCurve2, CastleTitleOffsetCurve3,
        CastleTitleOffsetCurve4, CastleTitleOffsetCurve5;
    public Curve? TroopCurve, NpcTroopCurve, ScoutCurve, TroopDefeatCurve, NpcCastleCurve;
    public Curve? RssTitleCurve, RssStatusCurve, VeinCure, VillageCurve, CaveCurve;
    public Curve? PassTitleCurve, FortressTitleCurve, HolylandLevelCurve;
    public Curve? AsBuildingNameCurve, AsBuildingHpCurve, AsFlagNameCurve, AsFlagHpCurve, BuildProCurve, AllianceCurve;

    /// <summary>Where the line of a building's fight label begins, and where the label stands.</summary>
    public Curve? CastleFightStartOffsetCurve, CastleFightEndOffsetCurve, PassFightStartOffsetCurve, PassFightEndOffsetCurve,
        FortressFightStartOffsetCurve, FortressFightEndOffsetCurve, AsBuildingFightStartOffsetCurve, AsBuildingFightEndOffsetCurve,
        AsFlagFightStartOffsetCurve, AsFlagFightEndOffsetCurve;

    /// <summary>How far behind a fighting troop its label stands.</summary>
    public Curve? TroopFightLineCurve;

    /// <summary>What a troop's radius adds to its label's distance, at rest and in a fight. These two go by radius, not by zoom.</summary>
    public Curve? TroopRadiusCure, TroopFightRadiusCure;

    private static UIZoomCurve? s_current;

    public static UIZoomCurve? Current => s_current.OrNull();

    public static float At(Curve? curve, float x) => curve?.Evaluate(x) ?? 0;

    public Curve? OffsetOf(TerrainUIItem.TerrainUIType type) => type switch
    {
        CastleTitle => CastleTitleOffsetCurve,
        CastleTitle2 => CastleTitleOffsetCurve2,
        CastleTitle3 => CastleTitleOffsetCurve3,
        CastleTitle4 => CastleTitleOffsetCurve4,
        CastleTitle5 => CastleTitleOffsetCurve5,
        CastleFight => CastleFightStartOffsetCurve,
        TerrainUIItem.TerrainUIType.Troop => TroopCurve,
        NPCTitle => NpcTroopCurve,
        Scout => ScoutCurve,
        TroopDefeat => TroopDefeatCurve,
        NpcCastle => NpcCastleCurve,
        RssTitle => RssTitleCurve,
        RssStatus => RssStatusCurve,
        Vein => VeinCure,
        Village => VillageCurve,
        Cave or Rune => CaveCurve,
        PassTitle => PassTitleCurve,
        PassFight => PassFightStartOffsetCurve,
        FortressTitle => FortressTitleCurve,
        FortressFight => FortressFightStartOffsetCurve,
        HolylandLevel => HolylandLevelCurve,
        AsBuildingName => AsBuildingNameCurve,
        AsBuildingFight => AsBuildingFightStartOffsetCurve,
        AsBuildingHP => AsBuildingHpCurve,
        AsFlagName => AsFlagNameCurve,
        AsFlagFight => AsFlagFightStartOffsetCurve,
        AsFlagHP => AsFlagHpCurve,
        BuildPro => BuildProCurve,
        MapMarker => AllianceCurve,
        _ => null,
    };

    /// <summary>Null but for the fight labels of buildings.</summary>
    public Curve? FightEndOf(TerrainUIItem.TerrainUIType type) => type switch
    {
        CastleFight => CastleFightEndOffsetCurve,
        PassFight => PassFightEndOffsetCurve,
        FortressFight => FortressFightEndOffsetCurve,
        AsBuildingFight => AsBuildingFightEndOffsetCurve,
        AsFlagFight => AsFlagFightEndOffsetCurve,
        _ => null,
    };

    protected override void OnCreate() => s_current = this;
}
