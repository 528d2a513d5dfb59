namespace Client;

/// <summary>Counts what waits in the campaign, for the main screen and the campaign's menu, and plays its music.</summary>
public sealed class BattleMainlMediator : GameMediator
{
    private const int ExpeditionStore = 10005, AllStars = 3;

    public int CalculateRedPointNumber() => GetExpeditionRedPointNumber();

    /// <summary>Chests of levels that were won with all stars, and one if the store has new goods today.</summary>
    public int GetExpeditionRedPointNumber()
    {
        if (Proxy<PlayerProxy>().CurrentRoleInfo.expeditionInfo is not { Count: > 0 } levels)
            return 0;

        var hasNewGoods = SystemOpen.IsSystemOpen(ExpeditionStore, autoPopTip: false)
            && DailyReminders.IsDue(TipRemindProxy.ExpeiditonStoreResetRemind);
        return levels.Values.Count(level => level.star == AllStars && !level.reward) + (hasNewGoods ? 1 : 0);
    }

    protected override void Listen()
    {
        On([CmdConstant.ExpeditionInfoChange, CmdConstant.UpdateMainRoleLevel], UpdateRedPointNumber);
        On(CmdConstant.PlayExpeditionUIBGM, () => AudioManager.Instance.PlaySound(AudioEvent.MusicPvpIntoPage));
        On(CmdConstant.StopExpeditionUIBGM, () => AudioManager.Instance.PlaySound(AudioEvent.MusicPvpBackToMap));
    }

    private void UpdateRedPointNumber() => Notify(CmdConstant.BattleMainRedPointChanged, CalculateRedPointNumber());
}
