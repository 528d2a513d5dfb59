/*
 * Turns the rows of AllianceResourceDefine into icons and keeps one map-wide picture beside them.
 * Show drives both, but the picture is held apart in m_wash: Clear drops the icons only, and the
 * picture goes when the layer is switched off.
 */
namespace Client;

/// <summary>The alliances' resource points, over a wash that tells how rich each zone is.</summary>
internal sealed class ResourceOverlay : MapOverlay
{
    private const string Wash = "resource_minimap";
    private const int FirstPoint = 4;

    private static readonly string[] s_kinds = ["food", "wood", "stone", "coin"];

    private readonly LoadedObjects<string> m_wash = new();

    public override void Show(bool isOn)
    {
        base.Show(isOn);
        if (!isOn)
            m_wash.Remove(Wash);
        else if (!m_wash.Contains(Wash))
            m_wash.Load(Wash, Wash, Lay);
    }

    /// <summary>
    /// Types outside 4 to 11 are dropped. Type 6 gives kind 2 and alliance_stone_lod3, while type
    /// 10 gives kind 6, then 6 % 4 = 2 and alliance_super_mine_stone_lod3.
    /// </summary>
    protected override IEnumerable<Icon> List() =>
        from row in Data.All<AllianceResourceDefine>()
        let kind = row.type - FirstPoint
        where kind >= 0 && kind < 2 * s_kinds.Length
        let size = kind < s_kinds.Length ? "" : "super_mine_"
        select new Icon(row.id, $"alliance_{size}{s_kinds[kind % s_kinds.Length]}_lod3", "Lod3_GuildRss", FixedPlaceOf(row.id));

    private static void Lay(SceneObject wash)
    {
        wash.SetParent(Global<GlobalViewLevelMediator>().GetLodRoot());
        wash.LocalPosition = new Vector3(Data.Config.kingdomMapWidth, 0, Data.Config.kingdomMapLength) / 2;
    }
}
