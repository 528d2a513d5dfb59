/*
 * InitData puts the window into one of three states: the gift taken, with only the confirm button;
 * the eve, with the gift and a countdown; or any other stage, with the gift and a button to claim
 * it. The claim sends a request, and on success OnRewardBack lets the rewards fly from their cells
 * and closes the window. It relies on the two lists that ShowRewards has filled.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Tells of the contest's stage of kills on its eve, and hands out its gift once it has begun.</summary>
public sealed class UI_Item_EventStrongerWipeoutMediator(SceneObject go) : WindowMediator<UI_Item_EventStrongerWipeoutView>(go)
{
    private const int Eve = 4, BeginsText = 762195, HelpText = 762308;
    private const float HelpOffset = 24;

    private List<RewardGroupData> m_lst_reward = [];
    private List<RectTransform> m_lst_rewardGo = [];

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    protected override void BindUIEvent() => view.m_btn_close_GameButton.OnClick(Close);

    protected override void InitData()
    {
        // Without such a stage there is no activity to count down to or to claim from, so nothing
        // else is set up.
        if (!Events.IsShowStrongerPlayerKillStage(out var activityId))
        {
            Log.Error("IsShowStrongerPlayerKillStage not exist!!!!");
            Close();
            return;
        }

        var isTaken = Proxy<PlayerProxy>().isPlayerAttrActivityCommand5Reward;
        var isEve = Events.curStage_StrongPlayer == Eve;
        view.m_pl_item.SetVisible(!isTaken);
        view.m_btn_help_GameButton.SetVisible(!isTaken);
        view.m_lbl_time_LanguageText.SetVisible(!isTaken && isEve);
        view.m_UI_Model_StandardButton_Blue.SetVisible(!isTaken && !isEve);
        view.m_UI_Model_StandardButton_confirm.SetVisible(isTaken);
        view.m_UI_Model_StandardButton_confirm.OnClick(Close);
        // The rewards, the help and the countdown are hidden by now, so none of them needs
        // filling.
        if (isTaken)
            return;

        ShowRewards();
        view.m_btn_help_GameButton.OnClick(() => HelpTip.CreateTip(Text(HelpText), view.m_btn_help_GameButton.Object)
            .SetStyle(HelpTipData.Style.arrowDown).SetOffset(HelpOffset).Show());
        view.m_UI_Model_StandardButton_Blue.OnClick(() => OnClickGetReward(activityId));
        if (isEve)
        {
            Countdown(view.m_lbl_time_LanguageText, Events.EndOfStage(activityId), Close,
                left => Text(BeginsText, ClientUtils.FormatCountDown((int)left)));
        }
    }

    private void ShowRewards()
    {
        m_lst_reward = Proxy<RewardGroupProxy>().GetRewardDataByGroup(Data.Config.activityKillHintReward) ?? [];
        // Emptied with each new set of rewards and filled in their order, so that a cell and its
        // reward have the same index in the two lists given to FlyRewardEffect.
        m_lst_rewardGo = [];
        view.m_UI_Model_Item.Repeat(m_lst_reward.Count, (cell, index) =>
        {
            cell.RefreshByGroup(m_lst_reward[index], RewardSource.Counted);
            m_lst_rewardGo.Add(cell.m_root_RectTransform);
        });
    }

    private void OnClickGetReward(long activityId) => Request<MsgCL2GSActivityCommand5RewardReply>(
        new MsgCL2GSActivityCommand5RewardRequest { ActivityId = (uint)activityId }, OnRewardBack,
        missed: _ => RewardNews.Tell(m_lst_reward));

    private void OnRewardBack(MsgCL2GSActivityCommand5RewardReply reply)
    {
        // On an error nothing flies and the window stays open.
        if (reply.ErrorCode != 0)
            return;

        UIHelper.FlyRewardEffect([.. m_lst_rewardGo], m_lst_reward);
        Close();
    }
}
