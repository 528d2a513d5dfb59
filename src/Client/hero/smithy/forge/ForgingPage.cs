/*
 * Lists the recipes and takes a piece through the steps of forging. Make tests materials and gold
 * and sends the check; OnChecked takes the reply and either opens the talent window or orders the
 * piece without a talent; OnItemChanged opens the success window once the piece is in the bag.
 * These steps refer to the recipe in m_curSelectForgeItem. The entries are made once with the page
 * and brought up to date by each Show.
 */
using SprotoType;

namespace Client;

/// <summary>The forge's recipes: what each takes, and the steps from the check to the new piece.</summary>
internal sealed class ForgingPage : ForgeWindowPage
{
    private const int LackingText = 182045, EmptyText = 1976034;

    /// <summary>
    /// The selection points into this list, so Show updates the entries in place and does not make
    /// new ones.
    /// </summary>
    private readonly List<ForgeEquipItemInfo> m_allForgeItemInfos =
        [.. Data.All<EquipDefine>().Select(row => new ForgeEquipItemInfo(row.itemID))];
    private readonly TileList<ForgeEquipItemInfo> m_list;
    private ForgeEquipItemInfo? m_curSelectForgeItem;

    public ForgingPage(UI_Win_EquipView window) : base(window)
    {
        m_list = new(
            window.m_sv_list_view_ListView, Columns, FillRow, (row, set) => row.ViewAs<UI_Item_EquipLiistTitle_SubView>().SetText(set));
        window.m_btn_make.OnClick(Make);
        // The button is disabled while materials are lacking; with this binding Make can still say
        // so.
        window.m_btn_make.AddDisableClickEvent(Make);
        window.m_btn_quick.OnClick(() => UI.s_EquipQuick.Show(m_curSelectForgeItem));
    }

    public override EquipType FirstTab => EquipType.Forgeable;

    public override int FirstSortText => 182049;

    public override int MaterialsText => 182065;

    public override int DescriptionText => 182077;

    public override void Refresh() => Show(m_curSelectForgeItem?.EquipID ?? 0);

    /// <summary>A new piece is noticed by its arrival in the bag.</summary>
    public override void OnItemChanged()
    {
        var bag = Proxy<BagProxy>();
        if (bag.ItemIdChangeList is [var id, ..] && id == m_curSelectForgeItem?.EquipID && bag.GetEquipItemInfo(id) is { } piece)
            UI.s_EquipSuccess.Show(piece);
    }

    public void SendCheck()
    {
        if (m_curSelectForgeItem is { } entry)
            Proxy<BagProxy>().CheckMakeEquip(entry.EquipID);
    }

    /// <summary>
    /// A null reply, or one of another type, counts as a refusal and gets the same tip as an empty
    /// selection.
    /// </summary>
    public void OnChecked(object? reply)
    {
        if (reply is not Build_CheckMakeEquip.response check || m_curSelectForgeItem is not { } entry)
            Tip.CreateTip(LackingText, Tip.TipStyle.Middle).Show();
        else if (check.exclusive)
            UI.s_EquipTalentChoose.Show(entry);
        else
        {
            AudioManager.Instance.PlaySound(AudioEvent.EquipCompose);
            Proxy<BagProxy>().MakeEquipment(entry.EquipID, exclusive: 0);
        }
    }

    protected override void Show(int wantedId)
    {
        // The bag can have changed since the last call, and the filter and sort below read these
        // values, so they are renewed first.
        foreach (var entry in m_allForgeItemInfos)
            entry.SetItemInfo(entry.EquipID);
        var listed = ForgeOrders.Recipes(m_allForgeItemInfos, Tab, (ForgeEquipSortType)Sort);
        Select(listed.Find(entry => entry.EquipID == wantedId) ?? listed.FirstOrDefault());
        // Only the Compose tab has titles. Its filter leaves out entries with Compose 0, so each
        // lookup has a set to name.
        m_list.Show(listed, Tab == EquipType.Compose ? entry => Text(Data.Get<EquipComposeDefine>(entry.Compose).l_nameID) : null);
        m_list.Centre(m_curSelectForgeItem);
        SayIfEmpty(listed.Count, EmptyText);
    }

    private void Select(ForgeEquipItemInfo? entry)
    {
        m_curSelectForgeItem = entry;
        ShowDetail(entry?.EquipID ?? 0, entry?.Materials ?? [], isForging: true);
        if (entry == null)
            return;

        View.m_UI_Item_EquipAtt.SetForgeItemInfo(entry);
        // If the bag covers the recipe, the make button is enabled. If the lack can be mixed, the
        // quick button takes its place. If neither holds, the make button stays in view but
        // disabled.
        var mustMix = entry is { IsForgeable: false, IsQuickForgeable: true };
        View.m_btn_quick.SetVisible(mustMix);
        View.m_btn_make.SetVisible(!mustMix);
        View.m_btn_make.Enable(entry.IsForgeable);
        View.m_btn_make.SetNum(ClientUtils.FormatComma(entry.Recipe.costGold));
    }

    private void FillRow(SceneObject row, ForgeEquipItemInfo[] entries) =>
        row.ViewAs<UI_Item_EquipLiistItem_SubView>().Tiles.Fill(entries.Length, (tile, i) =>
            tile.SetForgeInfo(entries[i], entries[i] == m_curSelectForgeItem, () =>
            {
                // Select changes the detail only; the redraw then moves the mark from the old tile
                // to the new one.
                Select(entries[i]);
                m_list.Redraw();
            }));

    private void Make()
    {
        // Materials are tested before gold. RefusedForGold opens the shortage window itself, so no
        // tip is needed for that case.
        if (m_curSelectForgeItem is not { IsForgeable: true } entry)
            Tip.CreateTip(LackingText, Tip.TipStyle.Middle).Show();
        else if (!entry.RefusedForGold())
            SendCheck();
    }
}
