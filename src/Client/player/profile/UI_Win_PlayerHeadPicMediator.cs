/*
 * Serves two pages, portraits and frames, with the same methods. m_page determines the group of
 * rows, the texts, the list of owned ids and the request to send. Open rebuilds m_entries for a
 * page and ends in Select, which redraws preview, texts and grid. A click on a cell only selects;
 * the choice is sent by the confirm button, and after a successful reply Select runs again to show
 * the new state.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>Chooses the portrait on one page and its frame on the other. What the player does not own yet follows, greyed.</summary>
public sealed class UI_Win_PlayerHeadPicMediator(SceneObject go) : WindowMediator<UI_Win_PlayerHeadPicView>(go)
{
    private const int Columns = 4;
    private const int CountText = 781009;

    private static readonly Page s_heads = new(Group: 1, Title: 781004, NotOwnedText: 781002, ChangedText: 781017);
    private static readonly Page s_frames = new(Group: 2, Title: 781005, NotOwnedText: 781003, ChangedText: 781014);

    private Page m_page = s_heads;
    private List<PlayerHeadDefine> m_entries = [];
    private PlayerHeadDefine? m_selected;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private bool IsHeadPage => m_page == s_heads;

    /// <summary>
    /// Read from the proxy at each use, so marks and button show the portrait or frame now worn
    /// after a redraw.
    /// </summary>
    private int InUse => IsHeadPage ? Player.HeadIconID : Player.HeadFrameID;

    protected override void BindUIData() => Open(s_heads);

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Model_StandardButton_Blue.OnClick(OnBtnComfirm);
        view.m_UI_Common_SideBtn.m_UI_Model_PageButton_1.m_btn_btn_GameButton.OnClick(() => Turn(s_heads));
        view.m_UI_Common_SideBtn.m_UI_Model_PageButton_2.m_btn_btn_GameButton.OnClick(() => Turn(s_frames));
    }

    /// <summary>
    /// Rows with get equal to 1 belong to everyone. Other ids are looked up as text, because the
    /// owned lists hold strings: id 12 is sought as "12". Which list is searched depends on m_page.
    /// </summary>
    private bool Owns(PlayerHeadDefine entry) => entry.get == 1
        || (IsHeadPage ? Player.OwnedHeadIconList : Player.OwnedHeadFrameList).Contains(entry.id.ToString(CultureInfo.InvariantCulture));

    private void Turn(Page page)
    {
        // A click on the page already open is ignored, which keeps the selection and the scroll
        // position.
        if (page != m_page)
            Open(page);
    }

    private void Open(Page page)
    {
        // Must come first, since Owns, InUse and Wear all read the page through IsHeadPage.
        m_page = page;
        // Rows not owned are listed only if ifshow is 1.
        var listed = Data.All<PlayerHeadDefine>().Where(row => row.group == page.Group && (Owns(row) || row.ifshow == 1));
        // True sorts before false in descending order, and the sort is stable, so the table's
        // order holds within both halves: 1 locked, 2 owned, 3 owned becomes 2, 3, 1.
        m_entries = [.. listed.OrderByDescending(Owns)];
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(page.Title));
        view.m_UI_Common_SideBtn.m_UI_Model_PageButton_1.m_img_highLight_PolygonImage.SetVisible(IsHeadPage);
        view.m_UI_Common_SideBtn.m_UI_Model_PageButton_2.m_img_highLight_PolygonImage.SetVisible(!IsHeadPage);
        view.m_lbl_count_LanguageText.Set(CountText, m_entries.Count(Owns), m_entries.Count);
        // Starts at the entry in use, else at the first one; an empty list selects null, which
        // Select accepts.
        Select(m_entries.Find(entry => entry.id == InUse) ?? m_entries.FirstOrDefault(), rewind: true);
    }

    private void Select(PlayerHeadDefine? entry, bool rewind = false)
    {
        m_selected = entry;
        Wear(view.m_UI_Model_PlayerHead, entry?.id ?? InUse);
        view.m_lbl_name_LanguageText.text = TextOrNone(entry?.l_nameid);
        view.m_lbl_desc_LanguageText.text = TextOrNone(entry?.l_decid);
        view.m_lbl_rank_LanguageText.text = TextOrNone(entry?.l_tagid);
        view.m_img_rank_PolygonImage.SetVisible(entry?.l_tagid > 0);
        // Disabled without a selection, which is what lets OnBtnComfirm rely on m_selected not
        // being null.
        view.m_UI_Model_StandardButton_Blue.Enable(entry != null && entry.id != InUse);
        // Columns must equal the number of cells that the lambda returns for a row.
        view.m_sv_head_ListView.FillGrid<UI_LC_PlayerHeadPic_SubView, UI_Item_PlayerHeadSelect_SubView>(
            m_entries.Count, Columns, row => [row.m_cell1, row.m_cell2, row.m_cell3, row.m_cell4], FillCell, rewind);

        // A comparison of null with 0 is false, so a missing entry and an id of 0 both give an
        // empty text.
        static string TextOrNone(int? id) => id > 0 ? Text(id.Value) : "";
    }

    /// <summary>
    /// Replaces only the half that the page is about: a portrait is tried on in the frame now worn,
    /// and a frame around the present portrait.
    /// </summary>
    private void Wear(UI_Model_PlayerHead_SubView head, int id) =>
        head.LoadPlayerIcon(IsHeadPage ? id : Player.HeadIconID, IsHeadPage ? Player.HeadFrameID : id);

    private void FillCell(UI_Item_PlayerHeadSelect_SubView cell, int index)
    {
        var (entry, head) = (m_entries[index], cell.m_UI_Model_PlayerHead);
        Wear(head, entry.id);
        head.m_img_circle_PolygonImage.SetVisible(!IsHeadPage);
        // A cell may have been greyed for an earlier entry, so an owned one has to undo that.
        // Without the component there is nothing to undo.
        if (Owns(entry))
            head.gameObject.Get<MakeChildrenGray>()?.Normal();
        else
            head.gameObject.GetOrAdd<MakeChildrenGray>().Gray();
        cell.m_img_lock_PolygonImage.SetVisible(!Owns(entry));
        cell.m_img_using_PolygonImage.SetVisible(entry.id == InUse);
        cell.m_img_selet_PolygonImage.SetVisible(entry == m_selected);
        cell.m_btn_click_GameButton.OnClick(() => Select(entry));
    }

    private void OnBtnComfirm()
    {
        // Held in locals because the player may turn the page or select something else before the
        // reply; the tip must still match what was sent.
        var (entry, page) = (m_selected!, m_page);
        if (!Owns(entry))
            Tip.CreateTip(page.NotOwnedText, Tip.TipStyle.Middle).Show();
        else if (IsHeadPage)
            Request<MsgGS2CLSetDisplayPhotoReply>(() => Player.SendModifyHeadIconRequest(entry.id), reply => Tell(reply.ErrorCode));
        else
            Request<MsgGS2CLSetDisplayPhotoFrameReply>(() => Player.SendModifyHeadFrameRequest(entry.id), reply => Tell(reply.ErrorCode));

        void Tell(int errorCode)
        {
            if (errorCode != 0)
                return;

            Tip.CreateTip(page.ChangedText).Show();
            // Takes the selection of this moment, not the entry that was sent, so a choice made
            // during the wait is kept while the marks are redrawn.
            Select(m_selected);
        }
    }

    private sealed record Page(int Group, int Title, int NotOwnedText, int ChangedText);
}
