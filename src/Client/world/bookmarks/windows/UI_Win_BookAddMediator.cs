/*
 * Runs the window for one place, with a page for the alliance and one for personal bookmarks.
 * SwitchPage looks up the bookmark of the current page, fills the fields from it and calls Choose,
 * which sets m_kind and redraws the type buttons. Confirming picks one of four requests from the
 * page, the bookmark found and the chosen type, and OnStored closes the window once the server
 * accepts. The stored data is not changed here: that is left to MapMarkerProxy and its mediator.
 */
using Protomsg;
using static Client.MapMarkerOperationType;

namespace Client;

/// <summary>Adds, changes or deletes the bookmark at one place. An officer chooses between their own and the alliance's.</summary>
public sealed class UI_Win_BookAddMediator(SceneObject go) : WindowMediator<UI_Win_BookAddView>(go)
{
    private const int LimitText = 910001, AddedText = 910002, ChangedText = 910003, BannedText = 300128;
    private const int GuildTitle = 910009, AddTitle = 910013, EditTitle = 910014;
    private const int PersonKind = 1, GuildKind = 2;

    private MapMarkerOperationData m_openPanelData = null!;
    private MapMarkerPageType m_currentPageType;
    private MapMarkerTypeDefine m_kind = null!;
    private UI_Item_SignType_SubView m_kindButton = null!;

    /// <summary>The one that is being changed; null for a new one.</summary>
    private MapMarkerCoord? m_currentMapMarkerInfo;

    private static MapMarkerProxy Markers => Proxy<MapMarkerProxy>();

    private bool IsGuildPage => m_currentPageType == MapMarkerPageType.Guild;

    /// <summary>
    /// Depends on the current page, so the page must be set before this is read.
    /// </summary>
    private List<MapMarkerTypeDefine> Kinds =>
        [.. Data.All<MapMarkerTypeDefine>().Where(row => row.type == (IsGuildPage ? GuildKind : PersonKind))];

    /// <summary>
    /// Sent when the player leaves the alliance. The personal page does not depend on that and
    /// stays open.
    /// </summary>
    protected override void Listen() => On(CmdConstant.MapMarkerInfoClearedFromGuild, () =>
    {
        if (IsGuildPage)
            Close();
    });

    protected override void BindUIData()
    {
        m_openPanelData = OpenData<MapMarkerOperationData>();
        view.m_ipt_enter_GameInput.characterLimit = Data.Config.mapMarkerNameLimit;
        view.m_pl_page.SetVisible(m_openPanelData.type == Add_Or_Edit_Guild);
        view.m_pl_side1.m_ck_ck_GameToggle.IsOn = true;
        SwitchPage(m_openPanelData.type is Add_Or_Edit_Guild or Edit_Guild ? MapMarkerPageType.Guild : MapMarkerPageType.Person);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_pl_side1.m_ck_ck_GameToggle.OnChosen(() => SwitchPage(MapMarkerPageType.Guild));
        view.m_pl_side2.m_ck_ck_GameToggle.OnChosen(() => SwitchPage(MapMarkerPageType.Person));
        // Reads m_openPanelData, so BindUIData has to run before this method.
        view.m_btn_sure.OnClick(InTurn((m_openPanelData.x, m_openPanelData.y), OnConfirmBtnClick));
        view.m_btn_delete.OnClick(OnDeleteBtnClick);
    }

    private void SwitchPage(MapMarkerPageType page)
    {
        // Must come first, as FindMarker, Kinds and IsGuildPage all read it. Everything below is
        // filled in anew, so text typed on the other page is lost.
        m_currentPageType = page;
        var (data, marker) = (m_openPanelData, m_currentMapMarkerInfo = FindMarker());
        view.m_UI_Model_Window_TypeMid.setWindowTitle(Text(IsGuildPage ? GuildTitle : marker == null ? AddTitle : EditTitle));
        view.m_lbl_coordinate_LanguageText.text = UI_Item_BookList_SubView.PlaceText(marker?.pos ?? new Vector2(data.x, data.y));
        view.m_ipt_enter_GameInput.text =
            marker?.description ?? (IsGuildPage ? "" : Markers.GetDefaultDescription(data.landObjData, data.isTerrainSpace));
        view.m_btn_delete.SetVisible(marker != null);
        // A new bookmark, or one whose type is not on this page, starts with the first type. The
        // table therefore needs at least one row of each kind.
        Choose(Kinds.Find(kind => kind.id == marker?.markerId) ?? Kinds[0]);
    }

    /// <summary>
    /// An id given by the opener wins; otherwise a bookmark within one unit of the place is taken.
    /// Opening the window on a marked place thus edits that bookmark instead of adding a second.
    /// </summary>
    private MapMarkerCoord? FindMarker()
    {
        var data = m_openPanelData;
        if (IsGuildPage)
        {
            Markers.IsGuildContainsByPos(data.x, data.y, out var shared);
            return Markers.GetGuildMapMarkerById(data.guildMarkerId) ?? shared;
        }

        Markers.IsPersonContainsByPos(data.x, data.y, out var own);
        return Markers.GetOwnerMapMarkerById(data.personMarkerIndex) ?? own;
    }

    private void Choose(MapMarkerTypeDefine chosen)
    {
        var kinds = Kinds;
        m_kind = chosen;
        view.m_lbl_choosetype_LanguageText.Set(chosen.l_nameId);
        view.m_UI_Item_SignType.Repeat(kinds.Count, (button, i) =>
        {
            button.Init(kinds[i]);
            button.SetSelectState(kinds[i] == chosen);
            button.SetUseState(Markers.IsGuildContainsByMarkerId(kinds[i].id));
            button.setClickCallback(() => Choose(kinds[i]));
            // Remembers the button of the chosen type for the effect in OnStored.
            m_kindButton = kinds[i] == chosen ? button : m_kindButton;
        });
    }

    private void OnConfirmBtnClick()
    {
        var (text, x, y) = (view.m_ipt_enter_GameInput.text, m_openPanelData.x, m_openPanelData.y);
        if (BannedWord.ChackHasBannedWord(text))
        {
            Tip.CreateTip(BannedText, Tip.TipStyle.Middle).Show();
        }
        else if (IsGuildPage && m_currentMapMarkerInfo is { } old && old.markerId != m_kind.id)
        {
            // Moves the alliance's bookmark to another type: with 2001 found and 2003 chosen, 2001
            // goes along as the old type.
            Request<MsgGS2CLModifyGuildLabelReply>(() => Markers.EditGuildMapMarker(m_kind.id, text, x, y, old.markerId), reply =>
                OnStored(reply.ErrorCode));
        }
        else if (IsGuildPage)
        {
            // Serves a new bookmark and also a changed text under the same type, which is set anew
            // and overwrites the entry stored under that type.
            Request<MsgGS2CLAddGuildLabelReply>(() => Markers.EditGuildMapMarker(m_kind.id, text, x, y), reply =>
                OnStored(reply.ErrorCode));
        }
        else if (m_currentMapMarkerInfo is { } marker && Markers.GetOwnerMapMarkerById(marker.markerIndex) != null)
        {
            // The bookmark is looked up again because it may have been deleted while the window
            // was open. In that case the branches below add it as a new one, if the limit allows.
            Request<MsgGS2CLModifyLabelReply>(() => Markers.EditPersonMapMarker(marker.markerIndex, m_kind.id, text), reply =>
                OnStored(reply.ErrorCode));
        }
        else if (Markers.CalPersonMapMarkerInfoNum() < Data.Config.personMarkerLimit)
        {
            Request<MsgGS2CLAddLabelReply>(() => Markers.AddPersonOrGuildMapMarker(m_kind.id, text, x, y), reply =>
                OnStored(reply.ErrorCode));
        }
        else
        {
            Tip.CreateTip(LimitText).Show();
            Close();
        }
    }

    // The tip for a personal bookmark comes with its reply, whoever has asked.
    private void OnStored(int errorCode)
    {
        // A refusal leaves the window open with the text as typed, so that the player can try
        // again.
        if (errorCode != 0)
            return;

        if (IsGuildPage)
            Tip.CreateTip(m_currentMapMarkerInfo == null ? AddedText : ChangedText).Show();
        // Only a new bookmark gets the effect. It is given the chosen button, so it starts before
        // the window closes.
        if (m_currentMapMarkerInfo == null)
            Global<GlobalEffectMediator>().FlyMarkEffect(m_kind, m_kindButton.m_root_RectTransform);
        Close();
    }

    private void OnDeleteBtnClick()
    {
        // The button is visible only if SwitchPage found a bookmark, so the field is not null
        // here. The window closes without waiting for the reply.
        Markers.DeleteMapMarker(m_currentMapMarkerInfo!.markerIndex, m_currentMapMarkerInfo.markerId);
        Close();
    }
}
