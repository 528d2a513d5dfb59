/*
 * Searches players by name and shows the matches beside the chosen player's town. OnBtnSearch
 * sends the name unless it is still cooling down, and OnQueryPlayerByNameReply stores the matches,
 * selects the first and fills the list. FillRow and ShowTown draw from m_selected, which must be
 * an object out of the current results, as rows are compared with it by reference.
 */
using Protomsg;

namespace Client;

/// <summary>Finds players by name: the matches on the left, the chosen one's town on the right.</summary>
public sealed class UI_Win_SearchPerformerMediator(SceneObject go) : WindowMediator<UI_Win_SearchPerformerView>(go)
{
    private const int NobodyText = 1971024;

    private IReadOnlyList<PlayerLordInfo> m_searchResults = [];
    private PlayerLordInfo? m_selected;

    /// <summary>The name that was sent last, for as long as it may not be sent again.</summary>
    private string? m_coolingName;
    private Timer? m_coolDown;

    protected override void Listen() => On<MsgCL2GSQueryPlayerByNameReply>(OnQueryPlayerByNameReply);

    protected override void BindUIData() => ShowFound(isAnyone: false);

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_btn_search_GameButton.OnClick(OnBtnSearch);
        // Reads m_selected at the time of the click, so it follows later choices; ShowLord ignores
        // null.
        view.m_UI_info.OnClick(() => ShowLord(m_selected));
    }

    private static void ShowLord(PlayerLordInfo? lord)
    {
        if (lord != null)
            UIHelper.ShowPlayer((long)lord.PlayerId, lord);
    }

    private void OnBtnSearch()
    {
        var name = view.m_ipt_ipt_GameInput.text;
        // Only a repeat of the last name is held back; another name goes out at once.
        if (name == m_coolingName)
            return;

        m_coolingName = name;
        // Without this the older timer would free the newer name too early. With a wait of 5
        // seconds, names sent at 0 and 3 would both be free at 5, where the second should wait
        // until 8.
        m_coolDown?.Cancel();
        m_coolDown = After(Data.Config.searchPlayerCd, () => m_coolingName = null);
        Proxy<PlayerProxy>().SendQueryPlayerByName(name);
    }

    private void OnQueryPlayerByNameReply(MsgCL2GSQueryPlayerByNameReply reply)
    {
        // On an error the previous matches and selection stay in view.
        if (reply.ErrorCode != 0)
            return;

        m_searchResults = reply.Info;
        m_selected = reply.Info.FirstOrDefault();
        if (m_selected == null)
        {
            view.m_lbl_tip_LanguageText.Set(NobodyText);
            ShowFound(isAnyone: false);
            return;
        }

        var list = view.m_pl_left_ArabLayoutCompment.Object;
        // Read before the list is switched on, since it decides whether the rest of the page has
        // yet to be revealed.
        var isShown = list.Active;
        list.SetActive(true);
        view.m_sv_list_ListView.Fill<UI_Item_SearchPerformerView, PlayerLordInfo>(m_searchResults, FillRow, rewind: true);
        ShowTown(m_selected);
        // On first showing, the town and the tip wait for the list's callback. The selection is
        // tested again there, because a later reply may have found nobody in the meantime.
        if (!isShown)
            list.ShowFilled(() => ShowFound(m_selected != null));
    }

    private void ShowFound(bool isAnyone)
    {
        view.m_pl_left_ArabLayoutCompment.SetVisible(isAnyone);
        view.m_pl_right_ArabLayoutCompment.SetVisible(isAnyone);
        view.m_lbl_tip_LanguageText.SetVisible(!isAnyone);
    }

    private void FillRow(UI_Item_SearchPerformerView row, PlayerLordInfo lord)
    {
        row.m_UI_PlayerHead.LoadPlayerIcon2(lord.Head);
        row.m_lbl_mem_LanguageText.text = AllianceProxy.FormatGuildName(lord.Name, lord.GuildShortName);
        row.m_lbl_pow_LanguageText.text = ClientUtils.FormatComma((long)lord.Power);
        row.m_lbl_desc_LanguageText.text = ClientUtils.FormatComma((long)lord.KillCount);
        var isSelected = ReferenceEquals(lord, m_selected);
        row.m_img_bgSelect_PolygonImage.SetVisible(isSelected);
        row.m_img_bgNoSelect_PolygonImage.SetVisible(!isSelected);
        row.m_btn_message_GameButton.OnClick(() => ShowLord(lord));
        row.m_btn_enter_GameButton.OnClick(() =>
        {
            // Set before the refresh, because FillRow reads it to mark the selected row.
            m_selected = lord;
            view.m_sv_list_ListView.ForceRefresh();
            ShowTown(lord);
        });
    }

    private void ShowTown(PlayerLordInfo lord)
    {
        view.m_UI_PlayerHead.LoadPlayerIcon2(lord.Head);
        view.m_lbl_performer_LanguageText.text = lord.Name;
        view.m_lbl_performer_grade_LanguageText.text = $"{lord.CastleLv}";
        ClientUtils.LoadSprite(view.m_img_performer_ico_PolygonImage, Data.Find<ChooseInfluenceDefine>((int)lord.CampId)?.icon);
        var age = (int)AgeRules.AgeOf(Data, lord.CastleLv);
        // The picture is that of the town center for the player's camp and the age their castle
        // level has reached; without such a row the sprite name is null.
        var hall = Data.All<CityModelDataDefine>()
            .FirstOrDefault(row => row.type == (int)EnumCityBuildingType.TownCenter && row.civType == lord.CampId && row.age == age);
        ClientUtils.LoadSprite(view.m_img_ste_performer_PolygonImage, hall?.modelImage);
    }
}
