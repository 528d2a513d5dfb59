/*
 * Lists the rallies that RallyTroopsProxy holds and opens the detail window for the one that is
 * clicked. ShowRallies runs once on opening and again on each RallyTroopChange, so the proxy's
 * list is the single source of the rows. While the window is in use the server is told so:
 * WinFocus sends true and WinClose sends false.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance's rallies, and those against it.</summary>
public sealed class UI_Win_WarMediator(SceneObject go) : WindowMediator<UI_Win_WarView>(go)
{
    private readonly RallyOrders m_orders = new();

    public override void WinFocus() => Send(new MsgCL2GSSetGuildWarStatusRequest { GuildWarStatus = true });

    public override void WinClose()
    {
        Send(new MsgCL2GSSetGuildWarStatusRequest { GuildWarStatus = false });
        Proxy<RallyTroopsProxy>().ClearGuildCityHud();
    }

    protected override void Listen() => On(CmdConstant.RallyTroopChange, ShowRallies);

    protected override void BindUIData()
    {
        ShowRallies();
        // The list has already been drawn from what the proxy holds; without a guild nothing is
        // requested.
        if (Proxy<PlayerProxy>().GuildId != 0)
            Proxy<RallyTroopsProxy>().SendGetGuildMarchList();
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(Close);

    private static void OnItemBtnClick(ItemWarData entry)
    {
        // A closed rally still opens for the player if the entry is marked Isme.
        if (RallyOrders.IsClosed(entry) && !entry.Isme)
            RallyOrders.TellClosed();
        else
            UI.s_warDetial.Show(entry);
    }

    private void ShowRallies()
    {
        var rallies = Proxy<RallyTroopsProxy>().GetItemWarDataList();
        if (rallies is [var first, ..])
            ClientUtils.LoadSprite(view.m_img_scene_PolygonImage, first.Scene);
        else
            UI.s_warDetial.Close();

        // The key joins the id with detialType, so entries with equal ids but different types stay
        // apart. Callbacks index the list handed to them as shown, not rallies.
        view.m_sv_list_ListView.FillSteadily(rallies, rally => ((rally.rallyRid, rally.detialType), null), shown => new()
        {
            ItemEnter = item => ShowRally(item, shown[item.index]),
            ItemTimerCallback = item => ShowRally(item, shown[item.index]),
            TimerCallbackInterval = 1,
        }, emptyNote: view.m_lbl_safe_LanguageText);
    }

    private void ShowRally(ListView.ListItem item, ItemWarData entry)
    {
        var row = item.go!.ViewAs<UI_Item_War_SubView>();
        row.Show(entry, m_orders);
        row.OnClick(() => OnItemBtnClick(entry));
    }
}
