using Client;

namespace Launcher;

/// <summary>The player's exact numbers, which the screen shows only rounded.</summary>
internal static class PlayerReadings
{
    private static RoleInfoEntity Role => Proxy<PlayerProxy>().CurrentRoleInfo;

    public static void AddTo(ScriptNumbers numbers)
    {
        numbers.Readings["food"] = _ => Role.food;
        numbers.Readings["wood"] = _ => Role.wood;
        numbers.Readings["stone"] = _ => Role.stone;
        numbers.Readings["gold"] = _ => Role.gold;
        numbers.Readings["gems"] = _ => Role.denar;
        numbers.Readings["power"] = _ => Role.combatPower;
        numbers.Readings["item"] = id => Proxy<BagProxy>().GetItemNum(int.Parse(id));
        numbers.Readings["time"] = _ => ServerNow;
    }
}
