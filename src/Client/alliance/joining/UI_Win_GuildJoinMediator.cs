/*
 * Lists recommended or searched alliances and details the selected one. Opening the window asks
 * for the recommended list; its reply and a search reply both go through OnList and Show, which
 * replace the list and select the first entry. Redraw then fills the rows and the detail pane from
 * m_filteredGuilds and m_selectedIndex, which are changed by searches and row taps. Join and
 * cancel replies without an error set IsRequest on the stored summary, and the redraw that follows
 * swaps the buttons.
 */
using System.Text;
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The alliances of the kingdom: to look at, and for a player without one also to join.</summary>
public sealed class UI_Win_GuildJoinMediator(SceneObject go) : WindowMediator<UI_Win_GuildJoinView>(go)
{
    /// <summary>
    /// The key length is counted in UTF-8 bytes, not characters: one Chinese character takes three
    /// bytes and is enough, while "ab" takes two and is not.
    /// </summary>
    private const int MaxShown = 30, MinKeyLength = 3;
    private const int JoinTitle = 730061, ListTitle = 730098, JoinText = 730026, ApplyText = 730069;
    private const int TaggedNameText = 300030, MembersText = 730117, OpenText = 730050, ByApplicationText = 730051;
    private const int FullText = 730072, OtherKingdomText = 730073;

    private List<GuildBriefData> m_filteredGuilds = [];
    private int m_selectedIndex;
    private string m_preSearchKey = "";
    /// <summary>
    /// Membership when the window opened. ShowDetails also asks the proxy, so a player who joins
    /// meanwhile loses the join buttons at the next redraw.
    /// </summary>
    private bool m_hasJoined;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    /// <summary>
    /// Null when the list is empty, because ElementAtOrDefault gives null for an index past the
    /// end; Redraw hides the detail pane on that.
    /// </summary>
    private GuildBriefData? Selected => m_filteredGuilds.ElementAtOrDefault(m_selectedIndex);

    protected override void Listen()
    {
        On<MsgGS2CLRecommendGuildListReply>(reply => OnList(reply.ErrorCode, reply.Guilds));
        On(CmdConstant.SearchAlliance, reply => OnList(reply.ErrorCode, reply.Guilds));
        On<MsgGS2CLGuildJoinReply>(reply => OnRequested(reply.ErrorCode, reply.GuildId, isRequest: true));
        On<MsgGS2CLGuildCancelApplyReply>(reply => OnRequested(reply.ErrorCode, reply.GuildId, isRequest: false));
    }

    protected override void InitData() => m_hasJoined = Alliance.HasJoinGuild();

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(m_hasJoined ? ListTitle : JoinTitle));
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        // Nothing is selected before the first list arrives, so the pane and the tip for an empty
        // list both start hidden. Redraw decides on them afterwards.
        view.m_pl_right.SetVisible(false);
        view.m_lbl_tip_LanguageText.SetVisible(false);
        Offer(view.m_UI_join, JoinText, OnJoin);
        Offer(view.m_UI_needJion, ApplyText, OnJoin);
        Offer(view.m_UI_cancel, 0, () =>
            Request<MsgGS2CLGuildCancelApplyReply>(() => Alliance.SendJoinGuildCancel((long)Selected!.GuildId)));
        view.m_UI_info.ShowLineTwo(false);
        view.m_UI_info.OnClick(() => UI.s_AllianceInfo.Show(Selected));
        view.m_btn_mail_GameButton.OnClick(() => PrivateTalk.Begin(
            Selected!.MasterId, Selected.MasterName, Selected.MasterHead, Selected.GuildId, Selected.Name));
        view.m_btn_search_GameButton.OnClick(OnSearch);
        Alliance.SendRecommendGuildList();
    }

    private static void Offer(UI_Model_DoubleLineButton_Blue2_SubView button, int textId, Action action)
    {
        button.ShowLineTwo(false);
        button.OnOrder(action);
        // Text id 0 leaves the button with the text it already has, as for the cancel button.
        if (textId != 0)
            button.m_lbl_Text_LanguageText.Set(textId);
    }

    private void OnList(int errorCode, IEnumerable<GuildBriefData> guilds)
    {
        // The wait sign goes on any reply, failed ones included; after an error the list shown so
        // far stays.
        view.m_pl_wait.SetVisible(false);
        if (errorCode == 0)
            Show([.. guilds]);
    }

    private void Show(List<GuildBriefData> guilds)
    {
        m_filteredGuilds = guilds;
        m_selectedIndex = 0;
        Redraw(rewind: true);
    }

    /// <summary>
    /// Only a new list asks to rewind. A row tap or a join reply redraws the same list without
    /// asking for it, so that the player keeps the place.
    /// </summary>
    private void Redraw(bool rewind = false)
    {
        view.m_lbl_tip_LanguageText.SetVisible(m_filteredGuilds.Count == 0);
        // Of 45 results only the first 30 get rows, but m_filteredGuilds keeps all 45, so a
        // reshuffle can bring up the others.
        view.m_sv_list_ListView.Fill<UI_Item_GuildJoinView>(Math.Min(m_filteredGuilds.Count, MaxShown), FillRow, rewind);
        view.m_pl_right.SetVisible(Selected != null);
        if (Selected != null)
            ShowDetails(Selected);
    }

    private void FillRow(UI_Item_GuildJoinView row, int index)
    {
        var (guild, isSelected) = (m_filteredGuilds[index], index == m_selectedIndex);
        row.m_lbl_name_LanguageText.Set(TaggedNameText, guild.ShortName, guild.Name);
        row.m_lbl_mem_LanguageText.Set(MembersText, guild.MemberCount, guild.MemberLimit);
        row.m_lbl_pow_LanguageText.text = ClientUtils.FormatComma((long)guild.TotalPower);
        row.m_lbl_desc_LanguageText.Set(guild.JoinType == GuildJoinType.KGuildJoinTypeApply ? ByApplicationText : OpenText);
        if (Data.Find<AllianceLanguageSetDefine>(guild.Language) is { } language)
            row.m_lbl_lang_LanguageText.Set(language.l_languageID);
        row.m_UI_GuildFlag.setData(guild.Icon);
        row.m_img_select_PolygonImage.SetVisible(guild.IsRequest);
        row.m_img_bgSelect_PolygonImage.SetVisible(isSelected);
        row.m_img_bgNoSelect_PolygonImage.SetVisible(!isSelected);
        foreach (Text label in (Text[])[row.m_lbl_name_LanguageText, row.m_lbl_mem_LanguageText, row.m_lbl_pow_LanguageText, row.m_lbl_lang_LanguageText])
            label.Color = isSelected ? RS.Guild_Join_Selected_TitleColor : RS.Guild_Join_Unselected_TitleColor;
        row.m_lbl_desc_LanguageText.Color = isSelected ? RS.Guild_Join_Selected_ValueColor : RS.Guild_Join_Unselected_ValueColor;
        row.m_UI_GuildFlag.m_btn_flag_GameButton.OnClick(() => UI.s_AllianceInfo.Show(guild));
        row.m_btn_enter_GameButton.OnClick(() =>
        {
            m_selectedIndex = index;
            Redraw();
        });
    }

    private void ShowDetails(GuildBriefData guild)
    {
        view.m_lbl_master_LanguageText.text = guild.MasterName;
        view.m_lbl_guildDesc_LanguageText.text = guild.Bulletin;
        view.m_UI_PlayerHead.LoadHeadCountry(0, guild.MasterHead);
        // A member sees only the info button; anyone else sees exactly one of cancel, apply and
        // join. An alliance that takes applications and has no request yet gives mayJoin true,
        // IsRequest false and isByApplication true, so only m_UI_needJion shows.
        var mayJoin = !m_hasJoined && !Alliance.HasJoinGuild();
        var isByApplication = guild.JoinType == GuildJoinType.KGuildJoinTypeApply;
        view.m_UI_info.SetVisible(!mayJoin);
        view.m_UI_cancel.SetVisible(mayJoin && guild.IsRequest);
        view.m_UI_needJion.SetVisible(mayJoin && !guild.IsRequest && isByApplication);
        view.m_UI_join.SetVisible(mayJoin && !guild.IsRequest && !isByApplication);
    }

    private void OnSearch()
    {
        // The earlier key is read before it is overwritten, since two branches need it: clearing
        // the field reloads the recommendations only if there was a key before, and a repeated key
        // reshuffles the list.
        var (key, previous) = (view.m_ipt_ipt_GameInput.text, m_preSearchKey);
        m_preSearchKey = key;
        if (key.Length == 0)
        {
            if (previous.Length > 0)
                Alliance.SendRecommendGuildList();
        }
        else if (Encoding.UTF8.GetByteCount(key) < MinKeyLength)
        {
            // A key that is too short is not sent. The empty list removes the rows and brings up
            // the tip instead.
            Show([]);
        }
        else if (key == previous && m_filteredGuilds.Count > 0)
        {
            // Reorders the list at hand without asking the server. If the list is empty, the same
            // key is sent again instead.
            Show(Shuffled(m_filteredGuilds));
        }
        else
        {
            // The tip from an earlier empty result would look like the answer to the new key while
            // its reply is awaited.
            view.m_lbl_tip_LanguageText.SetVisible(false);
            Alliance.SendSearchGuild(key);
        }
    }

    /// <summary>The same search again brings others to the top: the last comes first, the rest in any order.</summary>
    private static List<GuildBriefData> Shuffled(List<GuildBriefData> guilds)
    {
        // [A, B, C, D] becomes D followed by A, B and C in random order. The slice is a copy, so
        // the list passed in keeps its order. It must not be empty, or the index from the end
        // would throw; OnSearch checks the count first.
        var others = guilds[..^1].ToArray();
        Random.Shared.Shuffle(others);
        return [guilds[^1], .. others];
    }

    private void OnJoin()
    {
        if (Selected is not { } guild)
            return;

        // The order decides which tip appears: a full alliance of another kingdom is reported as
        // full. With a limit of 50, 50 members stop the request and 49 let it through.
        if (guild.MemberCount >= guild.MemberLimit)
            Tip.CreateTip(FullText).Show();
        else if (!guild.IsLocalServer)
            Tip.CreateTip(OtherKingdomText).Show();
        else
            Request<MsgGS2CLGuildJoinReply>(() => Alliance.SendJoinGuild((long)guild.GuildId));
    }

    private void OnRequested(int errorCode, ulong guildId, bool isRequest)
    {
        if (errorCode != 0)
            return;

        // A search may have replaced the list since the request was sent; if the alliance is no
        // longer in it, nothing is marked.
        m_filteredGuilds.Find(guild => guild.GuildId == guildId)?.IsRequest = isRequest;
        Redraw();
    }
}
