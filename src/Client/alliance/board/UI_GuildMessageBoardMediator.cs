/*
 * Shows a MessageBoard as a list of floors, replies and folds, and sends the player's messages and
 * deletions. InitData settles whose board it is, and BindUIData draws it empty and closed and asks
 * for the first page. The handlers in Listen put what arrives into the board, and ShowRows then
 * turns the board into rows again. Changes to messages or folds take that same path: change
 * m_board first, then call ShowRows. A reply is marked by a head at the start of the input, which
 * has to stay in step with m_replymsg.
 */
using Engine.Typography;
using Protomsg;
using SprotoType;

namespace Client;

/// <summary>
/// Public messages on an alliance's board, with their replies. The board speaks through records, having no other messages: no server
/// answers, so in the game it says that it is closed.
/// </summary>
public sealed class UI_GuildMessageBoardMediator(SceneObject go) : WindowMediator<UI_GuildMessageBoardView>(go)
{
    /// <summary>
    /// SwitchedOff is the type of the guild change that carries the board's state, GuildSystem the
    /// key of the system that must be open before the player may write, and the last two are error
    /// codes.
    /// </summary>
    private const int SwitchedOff = 6, GuildSystem = 40001, GuildNoOpenBoard = 12071, ReplyInvalid = 12066;
    private const int ClosedText = 730330, GoneText = 730342, OpensAtText = 730329, MissingRightText = 730136, BannedText = 300128;
    private const int ThreadFullText = 730349, OwnRepliesText = 730348, AnswerText = 730336, NotOpenYetText = 100045;
    /// <summary>
    /// HeightOf works with these. The widths must match those of the text in the two message
    /// prefabs, or the measured lines break elsewhere than the shown ones.
    /// </summary>
    private const float AroundText = 54, LeastHeight = 76, FoldHeight = 50, FloorWidth = 622, ReplyWidth = 558;

    private readonly MessageBoard m_board = new();
    private GuildInfoEntity m_guildInfo = new();
    /// <summary>
    /// The rows last given to the list, whose callbacks look them up by index. Replace them only
    /// together with a new Fill.
    /// </summary>
    private List<BoardRow> m_msgs = [];
    /// <summary>
    /// The message to scroll to when the next page comes; 0 for none.
    /// </summary>
    private long m_jumpMsgIndex;
    private bool m_canLeaveMsg;

    /// <summary>What the next message answers, and the words in the input that say so.</summary>
    private BoardRow? m_replymsg;
    /// <summary>
    /// Empty unless the player is replying, so its length can be cut off the input in either case.
    /// </summary>
    private string m_head = "";

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private static long Rid => Proxy<PlayerProxy>().Rid;

    /// <summary>The player leads this alliance, or holds an office in it.</summary>
    private bool IsOfficer => m_guildInfo.guildId == Proxy<PlayerProxy>().GuildId && Alliance.CheckIsOffiecOrLeader(Rid);

    protected override void Listen()
    {
        // Other kinds of guild change share this message and are passed over.
        OnRaw(Guild_ModifyGuildInfo.TagName, answer =>
        {
            if (answer.Body is Guild_ModifyGuildInfo.response { type: SwitchedOff } reply)
                CheckBtnState(reply.messageBoardStatus);
        });
        OnRaw(Guild_GetGuildMessageBoard.TagName, answer =>
        {
            if (answer.Body is Guild_GetGuildMessageBoard.response page)
                OnPage(page);
        });
        OnRaw(Guild_SendBoardMessage.TagName, answer =>
        {
            // A single new message is handled as a page of one. It passes on the present state, so
            // the switch stays as it is.
            if (answer.Body is Guild_SendBoardMessage.response { message: { } message })
                OnPage(new() { messages = [message], messageBoardStatus = m_canLeaveMsg });
            else if (answer.Body is ErrorMessage { errorCode: GuildNoOpenBoard or ReplyInvalid } error)
                Tip.CreateTip(error.errorCode == ReplyInvalid ? GoneText : ClosedText).Show();
        });
        OnRaw(Guild_DeleteBoardMessage.TagName, answer =>
        {
            // Whatever is not a proper response counts as a failed deletion, and the rows stay.
            if (answer.Body is not Guild_DeleteBoardMessage.response reply)
            {
                Tip.CreateTip(GoneText).Show();
                return;
            }

            m_board.Remove(reply.messageIndex);
            ShowRows();
        });
    }

    protected override void InitData()
    {
        // Openers pass one of four types. With anything else, or a link without its guild, the
        // empty entity remains.
        switch (view.data)
        {
            case GuildInfoEntity guild:
                m_guildInfo = guild;
                break;
            case GuildInfo record:
                GuildInfoEntity.updateEntity(m_guildInfo, record);
                break;
            case GuildMessageData { GuildInfo: { } record } link:
                GuildInfoEntity.updateEntity(m_guildInfo, record);
                m_jumpMsgIndex = link.MessageIndex;
                break;
            case PlayerGuildInfo own:
                m_guildInfo = new()
                {
                    guildId = (long)own.GuildId, name = own.GuildName, abbreviationName = own.GuildShortName,
                    signs = [.. FlagIcon.Unpack(own.GuildIcon)],
                };
                break;
        }
    }

    protected override void BindUIData()
    {
        view.m_UI_GuildFlag.setData(m_guildInfo.signs);
        // Escaped, so that markup in a name is shown as text.
        view.m_lbl_guildName_LanguageText.text =
            AllianceProxy.FormatGuildName(RichText.Escape(m_guildInfo.name ?? ""), m_guildInfo.abbreviationName);
        view.m_ipt_message_GameInput.characterLimit = Data.Config.allianceMessageCharacterLimit;
        // Writing stays barred until a page says that the board is open.
        CheckBtnState(canLeaveMessages: false);
        ShowRows();
        Alliance.SendGetGuildMessageBoard(m_guildInfo.guildId, 0, 1);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        view.m_btn_sendMsg_GameButton.OnClick(OnSendMsg);
        view.m_ipt_message_GameInput.onValueChanged.AddListener(OnChangeInput);
        view.m_ck_switch_GameToggle.ValueChanged.AddListener(OnOpenMsg);
        // A drag that ends with the list's position below 0 asks again, from the first row on.
        // That row is always the newest floor; an empty board asks for nothing.
        view.m_sv_list_ListView.onDragEnd = _ =>
        {
            if (m_msgs is [var first, ..] && view.m_sv_list_ListView.GetContainerPos() < 0)
                Alliance.SendGetGuildMessageBoard(m_guildInfo.guildId, first.Message.messageIndex, 1);
        };
    }

    private void OnPage(Guild_GetGuildMessageBoard.response page)
    {
        // Pages may overlap, since Add ignores a message that it has already.
        page.messages?.ForEach(m_board.Add);
        CheckBtnState(page.messageBoardStatus);
        ShowRows();
        // Searched after ShowRows, because the place counts in the new rows. A fold gives its
        // floor as Message and is left out. A reply that is folded away is not found, and the list
        // does not move.
        var place = m_msgs.FindIndex(row => row.Hidden == null && row.Message.messageIndex == m_jumpMsgIndex);
        if (place >= 0)
            view.m_sv_list_ListView.JumpTo(place);
        // Cleared even if nothing was found, so that later pages do not pull the list away from
        // the player.
        m_jumpMsgIndex = 0;
    }

    /// <summary>Shows whether the board is open, and lets the player write if it is.</summary>
    private void CheckBtnState(bool canLeaveMessages)
    {
        m_canLeaveMsg = canLeaveMessages;
        // Set without notice, or OnOpenMsg would take it for the player's tap and show a tip.
        view.m_ck_switch_GameToggle.SetIsOnWithoutNotify(canLeaveMessages);
        view.m_img_open_PolygonImage.SetVisible(canLeaveMessages);
        view.m_img_close_PolygonImage.SetVisible(!canLeaveMessages);
        view.m_ipt_message_GameInput.Interactable = canLeaveMessages;
        if (canLeaveMessages)
            view.m_pl_publish_MakeChildrenGray.Normal();
        else
            view.m_pl_publish_MakeChildrenGray.Gray();
    }

    private void ShowRows()
    {
        m_msgs = m_board.Rows();
        view.m_lbl_closed_LanguageText.SetVisible(m_msgs.Count == 0);
        view.m_sv_list_ListView.Fill(m_msgs.Count, new()
        {
            ItemEnter = ViewItemByIndex,
            GetItemPrefabName = item => GetContactItemPrefabName(m_msgs[item.index]),
            GetItemSize = item => HeightOf(m_msgs[item.index]),
        });
    }

    /// <summary>
    /// Hidden is tested first: a fold has no Reply either and would pass for a floor.
    /// ViewItemByIndex must tell the rows apart in the same way.
    /// </summary>
    private static string GetContactItemPrefabName(BoardRow row) => row.Hidden != null ? UI_Item_GuildMessageFlexView.VIEW_NAME
        : row.Reply != null ? UI_Item_GuildMessageSub_SubView.VIEW_NAME : UI_Item_GuildMessage_SubView.VIEW_NAME;

    /// <summary>A hidden label measures the text at the width that it will have.</summary>
    private float HeightOf(BoardRow row)
    {
        if (row.Hidden != null)
            return FoldHeight;

        // The width comes before the height is read, since it decides where the lines break.
        view.m_lbl_measure_LanguageText.RectTransform.Width = row.Reply == null ? FloorWidth : ReplyWidth;
        view.m_lbl_measure_LanguageText.text = RichText.Escape(row.Content);
        // A text 40 high makes a row of 94; one of 20 would make 74 and is raised to 76.
        return Math.Max(LeastHeight, AroundText + view.m_lbl_measure_LanguageText.PreferredHeight);
    }

    private void ViewItemByIndex(ListView.ListItem item)
    {
        var row = m_msgs[item.index];
        if (row.Hidden is { } hidden)
        {
            // The action holds the row itself and not its index, which a refill may give to
            // another row.
            item.go.ViewAs<UI_Item_GuildMessageFlexView>().Show(hidden, () =>
            {
                m_board.Toggle(row.Floor);
                ShowRows();
            });
            return;
        }

        var message = row.Reply == null
            ? item.go.ViewAs<UI_Item_GuildMessage_SubView>()
            : item.go.ViewAs<UI_Item_GuildMessageSub_SubView>();
        // The same height that GetItemSize gives the list for this row.
        message.m_root_RectTransform.Height = HeightOf(row);
        message.Show(row, bubble => OnMenu(row, bubble));
    }

    /// <summary>
    /// Delete only sends the request; the row goes when the response comes in. Authors may delete
    /// their own messages, and officers those of others too.
    /// </summary>
    private void OnMenu(BoardRow row, PolygonImage bubble) => UI_Pop_GuildMessageMenu_SubView.Open(bubble, row, new(
        Reply: () => BeginReply(row),
        Delete: () => Alliance.SendDelBoardMessage(m_guildInfo.guildId, row.Message.messageIndex),
        CanDelete: row.Author.rid == Rid || IsOfficer));

    private void BeginReply(BoardRow row)
    {
        // Both fields are set before the input's text, so that OnChangeInput, if the new text sets
        // it off, finds the head in place. On floor 12 the head is "#NO.12:", or "#NO.12@Ann:" for
        // a reply by Ann.
        m_replymsg = row;
        m_head = row.Reply == null ? $"#NO.{row.Floor.floorId}:" : $"#NO.{row.Floor.floorId}@{row.AuthorName}:";
        view.m_ipt_message_GameInput.text = m_head;
        view.m_ipt_message_GameInput.ResumeInputField(m_head.Length);
    }

    /// <summary>Whoever deletes a part of the head no longer replies.</summary>
    private void OnChangeInput(string text)
    {
        if (m_replymsg != null && !text.StartsWith(m_head, StringComparison.Ordinal))
            ClearInput();
    }

    /// <summary>
    /// The fields are reset before the text. Otherwise the empty text would lack the head, and
    /// OnChangeInput would call this again.
    /// </summary>
    private void ClearInput()
    {
        (m_replymsg, m_head) = (null, "");
        view.m_ipt_message_GameInput.text = "";
    }

    /// <summary>
    /// A closed board, a locked system or an empty text returns early and leaves the input alone.
    /// After a fault or a sent message it is cleared, and the reply ends with it.
    /// </summary>
    private void OnSendMsg()
    {
        if (!m_canLeaveMsg)
        {
            Tip.CreateTip(ClosedText).Show();
            return;
        }

        if (!SystemOpen.IsSystemOpen((EnumSystemOpen)GuildSystem, autoPopTip: false))
        {
            Tip.CreateTip(OpensAtText, Data.Get<SystemOpenDefine>(GuildSystem).openLv).Show();
            return;
        }

        // The cut relies on OnChangeInput, which ends the reply as soon as the text no longer
        // starts with the head.
        var text = view.m_ipt_message_GameInput.text[m_head.Length..];
        if (text == "")
            return;

        if (FaultOf(text) is > 0 and var fault)
            Tip.CreateTip(fault).Show();
        else
        {
            // All replies of a thread stand under its floor, so one that answers another reply
            // names its author in the text. An answer to the floor goes as typed.
            var content = m_replymsg is { Reply: not null } answered ? Text(AnswerText, answered.AuthorName, text) : text;
            // The index 0 opens a new floor, as MessageBoard takes a message that answers an index
            // below 1 for one.
            Alliance.SendNewBoardMessage(m_guildInfo.guildId, m_replymsg?.Message.messageIndex ?? 0, content);
            Tip.CreateTip(NotOpenYetText).Show();
        }

        ClearInput();
    }

    /// <summary>The text that tells why the message cannot be sent; 0 if it can.</summary>
    private int FaultOf(string text)
    {
        if (BannedWord.ChackHasBannedWord(text))
            return BannedText;
        // The limits below concern threads, so a new floor has only the banned words to pass.
        if (m_replymsg == null)
            return 0;

        var replies = m_board.RepliesTo(m_replymsg.Floor);
        // Counts the replies loaded so far, at any depth. With a limit of 3, the third is let
        // through and the fourth refused. A full thread is named before the player's own share.
        return replies.Count >= Data.Config.allianceMessageTierLimit ? ThreadFullText
            : replies.Count(reply => reply.roleInfo?.rid == Rid) >= Data.Config.allianceMessageReplyLimit ? OwnRepliesText : 0;
    }

    /// <summary>No server answers, so the switch always returns.</summary>
    private void OnOpenMsg(bool isOn)
    {
        Tip.CreateTip(IsOfficer ? NotOpenYetText : MissingRightText).Show();
        // The tap has already moved the switch, so it is put back to the known state, without
        // notice so as not to come here again.
        view.m_ck_switch_GameToggle.SetIsOnWithoutNotify(m_canLeaveMsg);
    }
}
