/*
 * Fills the list with the groups that PlayerProxy returns and hands each flip back to it by the
 * group's id.
 */
namespace Client;

/// <summary>The switches of the reminders. The server keeps them.</summary>
public sealed class UI_Win_SettingNoticeMediator(SceneObject go) : WindowMediator<UI_Win_SettingNoticeView>(go)
{
    /// <summary>
    /// PushSettings sends this after it has confirmed a mask, so the rows then show the confirmed
    /// switches.
    /// </summary>
    protected override void Listen() => On(CmdConstant.NoticeSettingChange, RefreshItemInfo);

    protected override void BindUIData() => RefreshItemInfo();

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(Close);

    private void RefreshItemInfo() => view.m_sv_list_ListView.Fill<UI_Item_SettingNoticeItem_SubView, PushItemInfo>(
        Proxy<PlayerProxy>().GetOpenPushInfos(), (row, info) => row.SetInfo(info, Proxy<PlayerProxy>().SendPushSetting));
}
