using Protomsg;

namespace Client;

/// <summary>The soldiers of a rally by their type.</summary>
public static class RallySoldiers
{
    private static readonly int[] s_names = [190046, 190047, 190048, 190049];

    /// <summary>A text id; 0 for an unknown type.</summary>
    public static int NameOf(EnumSoldierType type) => s_names.ElementAtOrDefault((int)type - 1);

    /// <summary>The soldiers of all armies, one entry a kind, by their type from infantry to siege engines.</summary>
    public static ILookup<EnumSoldierType, Protomsg.TroopData> ByType(IEnumerable<ReenforceArmyData> armies) => armies
        .SelectMany(army => army.Army?.CurrentTroops ?? [])
        .GroupBy(troop => troop.TroopId)
        .Select(same => (Type: Data.Find<TroopDefine>((int)same.Key)?.type ?? 0,
            Troop: new Protomsg.TroopData { TroopId = same.Key, TroopUints = (uint)same.Sum(troop => troop.TroopUints) }))
        .Where(kind => kind.Type is >= 1 and <= SoldierRules.Types)
        .OrderBy(kind => kind.Type)
        .ToLookup(kind => (EnumSoldierType)kind.Type, kind => kind.Troop);

    /// <summary>Shows up to four kinds.</summary>
    public static void Show(UI_Item_SoldierHead_SubView[] heads, IReadOnlyList<Protomsg.TroopData> troops) => heads.Fill(troops.Count, (head, i) =>
    {
        var id = (int)troops[i].TroopId;
        head.SetSoldierInfo(SoldierProxy.GetArmyHeadIcon(id), troops[i].TroopUints);
        head.HeadBtnAddOnClick(id);
    });
}
