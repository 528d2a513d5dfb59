/*
 * Runs a rating dialog as a machine of five steps: ask, like, dislike, write and done. The Change
 * methods pick a step and a first line of text, and Show alone turns the step into visible and
 * hidden widgets. Rate and Submit each call the rating SDK and then ask the game server for the
 * reward, and only a reply without an error leads to the last step. BindUIEvent needs InitData to
 * have run, because the item's tip button is bound only if ShowReward has found the item.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Asks whether the player likes the game, leads on to the store's rating or to a written proposal, and rewards either.</summary>
public sealed class UI_IF_StarGuideMediator(SceneObject go) : WindowMediator<UI_IF_StarGuideView>(go)
{
    public const string NameMediator = nameof(UI_IF_StarGuideMediator);

    private const int QuestionText = 101300;
    private const int DislikeText = 101301;
    private const int LikeText = 101302;
    private const int PleaseRateText = 101303;
    private const int RatedText = 101304;
    private const int PleaseProposeText = 101305;
    private const int ProposedText = 101306;
    private const int ScoreText = 101307;
    private const int ProposalText = 101308;
    private const int RewardOfferedText = 101310;
    private const int RewardGivenText = 101311;
    private const int EmptyProposalText = 101312;
    private const int ItemTipRow = 5000;

    /// <summary>
    /// Null when the view was opened with other data or none; Rate and Submit then skip the SDK and
    /// still ask for the reward.
    /// </summary>
    private TessivStarndardAppRating? m_starndardAppRating;
    /// <summary>
    /// Stays null when no reward is configured or its item has no row, and the item then gets no
    /// tip.
    /// </summary>
    private ItemDefine? m_itemConfig;

    private enum Step
    {
        Ask,
        Like,
        Dislike,
        Write,
        Done,
    }

    protected override void InitData()
    {
        m_starndardAppRating = view.data as TessivStarndardAppRating;
        Show(Step.Ask, QuestionText);
        view.m_UI_Like.SetText(Text(LikeText));
        view.m_UI_Dislike.SetText(Text(DislikeText));
        view.m_UI_Model_score.SetText(Text(ScoreText));
        view.m_UI_Model_proposal.SetText(Text(ProposalText));
        ShowReward();
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_UI_Like.OnClick(ChangeLikeUI);
        view.m_UI_Dislike.OnClick(ChangeUnLikeUI);
        view.m_UI_Model_proposal.OnClick(ChangeGameUnLikeUI);
        view.m_UI_Model_score.OnClick(Rate);
        view.m_UI_Model_Submit.OnClick(Submit);
        if (m_itemConfig is { } item)
            view.m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(() => ShowItemTip(item));
    }

    /// <summary>
    /// The row must exist, since a missing one would throw here. The item's name and description
    /// are turned into text first and then fill the row's format.
    /// </summary>
    private static string getTipString(ItemDefine item) => LanguageUtils.getTextFormat(
        CoreUtils.dataService.QueryRecord<HelpTipsDefine>(ItemTipRow)!.l_typeID,
        LanguageUtils.getTextFormat(item.name),
        LanguageUtils.getTextFormat(item.description));

    private void ChangeLikeUI() => Show(Step.Like, PleaseRateText);

    private void ChangeUnLikeUI() => Show(Step.Dislike, PleaseProposeText);

    private void ChangeGameUnLikeUI() => Show(Step.Write, PleaseProposeText);

    private void ChangeAppRatingSuccess() => Show(Step.Done, RatedText);

    private void ChangeProposalSuccess() => Show(Step.Done, ProposedText);

    /// <summary>
    /// Sets the state of all the step's widgets each time, so any step can follow any other without
    /// cleaning up. In Step.Write both text lines are hidden, so the first line that
    /// ChangeGameUnLikeUI passes is set but not seen.
    /// </summary>
    private void Show(Step step, int firstLine)
    {
        view.m_UI_Like.SetVisible(step == Step.Ask);
        view.m_UI_Dislike.SetVisible(step == Step.Ask);
        view.m_UI_Model_score.SetVisible(step == Step.Like);
        view.m_UI_Model_proposal.SetVisible(step == Step.Dislike);
        view.m_pl_sunbmit.SetVisible(step == Step.Write);
        view.m_img_done_PolygonImage.SetVisible(step == Step.Done);
        view.m_UI_Model_Item.SetVisible(step != Step.Write);
        view.m_lbl_Text1_LanguageText.SetVisible(step != Step.Write);
        view.m_lbl_Text2_LanguageText.SetVisible(step != Step.Write);
        view.m_lbl_Text1_LanguageText.Set(firstLine);
        view.m_lbl_Text2_LanguageText.Set(step == Step.Done ? RewardGivenText : RewardOfferedText);
    }

    private void ShowReward()
    {
        // Needs at least two entries and ignores further ones: [7, 3, 9] gives item 7 with count
        // 3, while null, [] and [7] leave the reward unset.
        if (CoreUtils.Config.appraisereward is not [var itemId, var count, ..])
            return;

        m_itemConfig = CoreUtils.dataService.QueryRecord<ItemDefine>(itemId);
        if (m_itemConfig == null)
            return;

        view.m_UI_Model_Item.Refresh(m_itemConfig, count);
        view.m_UI_Model_Item.ShowTopText(LanguageUtils.getTextFormat(m_itemConfig.name));
    }

    private void ShowItemTip(ItemDefine item)
    {
        var button = view.m_UI_Model_Item.m_btn_animButton_GameButton.Object;
        // A quarter of the button's height, so a button 120 high moves the tip by 30.
        var offset = button.Rect()!.Rect.Height / 4;
        HelpTip.CreateTip(getTipString(item), button).SetStyle(HelpTipData.Style.arrowDown).SetOffset(offset).Show();
    }

    private void Rate()
    {
        m_starndardAppRating?.like(null);
        // Does not wait for the SDK's outcome: the call above gets no callback.
        SendGetAward(ChangeAppRatingSuccess);
    }

    private void Submit()
    {
        var proposal = view.m_ipt_desc_GameInput.text;
        // A text of blanks alone counts as empty. The player gets a tip and stays at the writing
        // step, and nothing is sent.
        if (string.IsNullOrWhiteSpace(proposal))
        {
            Tip.CreateTip(Text(EmptyProposalText).Replace('：', '!'), Tip.TipStyle.Middle).Show();
            return;
        }

        m_starndardAppRating?.feedback(new TessivAppRatingFeedback(score: 5, proposal, type: "1"), null);
        SendGetAward(ChangeProposalSuccess);
    }

    private void SendGetAward(Action onRewarded)
    {
        // ShowWaiting copies IsWaiting into the buttons, so it must come after the request is
        // made; it is also passed as the released callback, which lets the buttons be enabled
        // again.
        Request<MsgGS2CLPlayerStarRatingReply>(new MsgCL2GSPlayerStarRatingRequest(), OnReply, released: ShowWaiting);
        ShowWaiting();

        void OnReply(MsgGS2CLPlayerStarRatingReply reply)
        {
            // With any other code the dialog stays at its step and shows no thanks.
            if (reply.ErrorCode == 0)
                onRewarded();
        }
    }

    /// <summary>The buttons that ask for the reward are off while its reply is awaited.</summary>
    private void ShowWaiting()
    {
        view.m_UI_Model_score.Enable(!IsWaiting);
        view.m_UI_Model_Submit.Enable(!IsWaiting);
    }
}
