using System.Text;
using static Client.ENUM_FORMATION_CATEGORY;

namespace Client;

/// <summary>Writes the text from which a formation is drawn: its type, then a group of items for its heroes and for each arm.</summary>
public sealed partial class SquareHelper : TSingleton<SquareHelper>
{
    private static readonly char s_field = Common.DATA_DELIMITER_LEVEL_0[0];
    private static readonly char s_itemEnd = Common.DATA_DELIMITER_LEVEL_1[0];
    private static readonly char s_groupStart = Common.DATA_DELIMITER_LEVEL_2[0];
    private static readonly char s_groupEnd = Common.DATA_DELIMITER_LEVEL_3[0];
    private static readonly ENUM_FORMATION_CATEGORY[] s_frontToBack = [Cavalry, Infantry, Archery, Siege];

    public bool IsValueInTable(int troopId, ENUM_FORMATION_CATEGORY category) => Data.Find<TroopDefine>(troopId)?.type == (int)category;

    /// <summary>Soldiers of none of the four arms are left out.</summary>
    public string GetSquareString(IReadOnlyList<FormationUnit> units, IReadOnlyList<FormationHero> heroes, ENMU_FORMATION_TYPE type)
    {
        var text = new StringBuilder().Append((int)type).Append(s_groupEnd);
        AppendGroup(text, ENUM_FORMATION_CATEGORY.Hero, heroes.Select(hero => string.Join(s_field, hero.heroId, 1, 1, hero.label)));
        foreach (var arm in s_frontToBack)
        {
            AppendGroup(text, arm, units
                .Where(unit => IsValueInTable(unit.unitId, arm))
                .Select(unit => string.Join(s_field, unit.unitId, unit.unitCount, unit.unitMaxCount)));
        }

        return text.ToString();
    }

    public string GetMapCreateTroopDes(int heroId, int viceId, IReadOnlyDictionary<int, int>? soldiers, ENMU_FORMATION_TYPE type) =>
        GetSquareString([.. soldiers?.Select(kind => Unit(kind.Key, kind.Value)) ?? []], Heroes(heroId, viceId), type);

    /// <summary>The type alone: a monster's figures stand in its template.</summary>
    public string GetBarbarianDes(ENMU_FORMATION_TYPE type, int troopsId) => GetSquareString([], [], type);

    /// <summary>Tells the layout which template draws each soldier, hero, scout and caravan.</summary>
    public void InitUnitPrefabDict() => TroopConfig.InitUnitPrefabDict_S(
        string.Concat(TroopData.Instance.GetUnitPrefabName().Values.Select(model => $"{model.id}{s_field}{model.name}{s_itemEnd}")));

    private static FormationUnit Unit(int troopId, int count) => new() { unitId = troopId, unitCount = count, unitMaxCount = count };

    private static FormationHero[] Heroes(int heroId, int viceId) => viceId == 0
        ? [new() { heroId = heroId }]
        : [new() { heroId = heroId }, new() { heroId = viceId, label = FormationHero.Deputy }];

    private static void AppendGroup(StringBuilder text, ENUM_FORMATION_CATEGORY category, IEnumerable<string> items)
    {
        var joined = string.Join(s_itemEnd, items);
        if (joined.Length > 0)
            text.Append((int)category).Append(s_groupStart).Append(joined).Append(s_itemEnd).Append(s_groupEnd);
    }
}
