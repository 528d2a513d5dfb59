namespace Client;

/// <summary>One group of reminders, and whether the player wants it.</summary>
public sealed class PushItemInfo(PushMessageGroupDefine define)
{
    public PushMessageGroupDefine Define { get; } = define;

    public bool IsOpen { get; set; } = define.pushDefault == 1;
}

// The switches of the reminders, which the server keeps.
public sealed partial class PlayerProxy
{
    private readonly List<PushItemInfo> m_pushSettings = [];

    /// <summary>Always the same list, in the table's order.</summary>
    public List<PushItemInfo> GetOpenPushInfos()
    {
        if (m_pushSettings.Count == 0)
            m_pushSettings.AddRange(CoreUtils.dataService.QueryRecords<PushMessageGroupDefine>().Select(row => new PushItemInfo(row)));
        return m_pushSettings;
    }

    /// <param name="pushSetting">Bit n − 1 switches the group n on.</param>
    public void SetOpenPushInfo(long pushSetting)
    {
        foreach (var group in GetOpenPushInfos())
            group.IsOpen = (pushSetting & (1 << (group.Define.ID - 1))) != 0;
        Notify(CmdConstant.NoticeSettingChange);
    }
}
