using SprotoType;

namespace Client;

/// <summary>Soldiers as armies outside the live map hold them: by arm and rank.</summary>
public static class SoldierInfos
{
    public static SoldierInfo Of(TroopDefine troop, long count) =>
        new() { id = troop.id, type = troop.type, level = troop.rank, num = count };

    /// <summary>Counts by the row that each arm and rank has in the player's civilisation.</summary>
    public static IEnumerable<KeyValuePair<int, long>> ByTemplate(Dictionary<long, SoldierInfo>? soldiers) =>
        soldiers?.Values.Select(kind => KeyValuePair.Create(Proxy<SoldierProxy>().GetTemplateId((int)kind.type, (int)kind.level), kind.num))
        ?? [];

    public static long Power(Dictionary<long, SoldierInfo>? soldiers) => MarchRules.Power(Data, ByTemplate(soldiers));
}
