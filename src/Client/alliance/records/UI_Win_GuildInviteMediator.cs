// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using Protomsg;
using SprotoType;

namespace Client;

/// <summary>
/// Invites players into the alliance. Only the samples open it: its search is a request of the record schema, which nobody answers.
/// Players are invited from their profiles instead.
/// </summary>
public sealed class UI_Win_GuildInviteMediator(SceneObject go) : WindowMediator<UI_Win_GuildInviteView>(go)
{
    private const int MAX_SHOW_COUNT = 20;
    private const int TitleText = 730103, InviteText = 730101, InvitedText = 730110, NoRightText = 730136;

    /// <summary>
    /// What the last search found, in full; Draw cuts it to the rows shown. ReList replaces it
    /// together with m_selectedPlayer, so the selection belongs to the list.
    /// </summary>
    private IReadOnlyList<RoleInfo> m_serverRole = [];
    private RoleInfo? m_selectedPlayer;
    /// <summary>
    /// Null until the first search from the field. The search at opening does not set it, so an
    /// empty field can be searched straight away.
    /// </summary>
    private string? m_preSearchKey;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected override void Listen()
    {
        OnRaw(Role_QueryRoleByParam.TagName, reply =>
        {
            // A reply without roles is ignored and the earlier list stays, whereas an empty list
            // of roles clears it.
            if (reply.Body is Role_QueryRoleByParam.response { roles: { } roles })
                ReList(roles);
        });
        On<MsgGS2CLGuildInviteReply>(reply =>
        {
            if (reply.ErrorCode != 0)
                return;

            // The mark lies on the player's own record, so Draw finds it both for the row's tick
            // and for the button, which it disables.
            m_selectedPlayer?.guildInvite = true;
            Draw();
        });
    }

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(TitleText));
        view.m_UI_Blue.ShowLineTwo(false);
        Draw();
        // An empty name fills the list before the player has typed anything.
        Alliance.SendSearchPlayers("");
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_btn_search_GameButton.OnClick(OnSearch);
        view.m_UI_Blue.OnClick(OnInvite);
    }

    /// <summary>
    /// Selects the first player found. With none found the selection is null, and Draw hides the
    /// details and shows the tip instead.
    /// </summary>
    private void ReList(IReadOnlyList<RoleInfo> found)
    {
        (m_serverRole, m_selectedPlayer) = (found, found is [var first, ..] ? first : null);
        Draw();
    }

    private void Draw()
    {
        view.m_lbl_tip_LanguageText.SetVisible(m_selectedPlayer == null);
        view.m_pl_right.SetVisible(m_selectedPlayer != null);
        // Of 50 players found, the first 20 get a row. The one ReList selects is the first and so
        // is always among them.
        view.m_sv_list_ListView.Fill<UI_Item_GuildInviteView, RoleInfo>([.. m_serverRole.Take(MAX_SHOW_COUNT)], FillRow);
        if (m_selectedPlayer != null)
            ShowDetails(m_selectedPlayer);
    }

    private void FillRow(UI_Item_GuildInviteView row, RoleInfo player)
    {
        var isSelected = player == m_selectedPlayer;
        row.m_lbl_name_LanguageText.text = AllianceProxy.FormatGuildName(player.name ?? "", player.guildAbbName);
        row.m_lbl_pow_LanguageText.text = ClientUtils.FormatComma(player.combatPower);
        row.m_lbl_mem_LanguageText.text = ClientUtils.FormatComma(Proxy<PlayerProxy>().KillCountOther(player.killCount));
        row.m_img_select_PolygonImage.SetVisible(player.guildInvite);
        row.m_img_bgSelect_PolygonImage.SetVisible(isSelected);
        row.m_img_bgNoSelect_PolygonImage.SetVisible(!isSelected);
        row.m_UI_PlayerHead.LoadHeadCountry((int)player.headId);
        // The whole window is drawn again, since the highlight has to leave the old row as well as
        // reach the new one.
        row.m_btn_enter_GameButton.OnClick(() =>
        {
            m_selectedPlayer = player;
            Draw();
        });
    }

    private void ShowDetails(RoleInfo player)
    {
        view.m_lbl_master_LanguageText.text = player.name;
        view.m_lbl_cityLevel_LanguageText.text = $"{player.level}";
        view.m_UI_PlayerHead.LoadHeadCountry((int)player.headId);
        // The button appears only for players without an alliance, and it stays visible but
        // disabled once they are invited.
        view.m_UI_Blue.SetVisible(player.guildId == 0);
        view.m_UI_Blue.Enable(!player.guildInvite);
        view.m_UI_Blue.m_lbl_Text_LanguageText.Set(player.guildInvite ? InvitedText : InviteText);
        ClientUtils.LoadSprite(view.m_img_civi_PolygonImage, Data.Find<ChooseInfluenceDefine>((int)player.country)?.civilizationMark);
        // The picture is that of the town centre for the player's civilisation and the age that
        // their level gives. If no row matches all three conditions, the picture's name is empty.
        var age = (int)AgeRules.AgeOf(Data, player.level);
        var hall = Data.All<CityModelDataDefine>()
            .FirstOrDefault(row => row.type == (int)EnumCityBuildingType.TownCenter && row.civType == player.country && row.age == age);
        BuildingPicture.Show(view.m_pl_build.Object, hall?.imgRes ?? "");
    }

    /// <summary>The same name is not searched twice in a row, but an empty field always shows somebody else.</summary>
    private void OnSearch()
    {
        var key = view.m_ipt_ipt_GameInput.text.Trim();
        if (key != "" && key == m_preSearchKey)
            return;

        // The empty key is remembered too, so "Ann", then an empty field, then "Ann" again makes
        // three searches, while "Ann" twice in a row makes one.
        m_preSearchKey = key;
        Alliance.SendSearchPlayers(key);
    }

    private void OnInvite()
    {
        if (m_selectedPlayer is not { } player)
            return;

        // A player who has an alliance is shown by profile, which needs no right. The right to
        // invite is checked only for those without one.
        if (player.guildId > 0)
            UI.s_OtherPlayerInfo.Show(player.rid);
        else if (!Alliance.GetSelfRoot(GuildRoot.invicePlayer))
            Tip.CreateTip(NoRightText).Show();
        else
            Alliance.SendInvitePlayer(player.rid);
    }
}
