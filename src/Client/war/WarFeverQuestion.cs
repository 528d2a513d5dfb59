namespace Client;

/// <summary>Asks before an order that starts war fever, and remembers a wish not to be asked again today.</summary>
public static class WarFeverQuestion
{
    public static void Ask(long targetId, TroopBehavior behavior, Action agreed) =>
        TroopHelp.ShowIsAttackOtherTroop(targetId, agreed, StopAsking, behavior);

    private static void StopAsking(bool isWished)
    {
        if (isWished)
            PersonalSettings.SwitchOff(EnumClientSettingType.ActiveWarFareRemind);
    }
}
