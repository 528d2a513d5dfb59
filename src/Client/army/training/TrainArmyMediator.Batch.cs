/*
 * Shows the batch in training and handles its end, its purchase and its cancelling.
 * RefreshTrainingContent registers the bar with CityHudCountDownManager, which then renews the
 * price each second and closes the window at the end. Collecting is passed on to
 * ArmyTrainStatusGlobalMediator, and speeding up and cancelling to WorkplaceSpeedUp.
 */
using Protomsg;

namespace Client;

// The running batch: its countdown, and finishing, speeding up and cancelling it.
public sealed partial class TrainArmyMediator
{
    private TroopDefine? BatchKind => Data.Find<TroopDefine>((int)(m_barracks.Batch?.ArmyId ?? 0));

    private long BatchPrice => Orders.GemsUntil(m_barracks.Batch?.EndTime ?? 0, EnumSpeedUpType.train);

    private void BindBatch()
    {
        view.m_UI_btn_speedUp.OnClick(OnSpeedUp);
        view.m_UI_btn_complete_speedUp.OnClick(() => Buy(BatchPrice, FinishBatch));
        view.m_UI_Model_ArmyTrainHead.AddClickListener(_ => OnCancelTrain());
        view.m_UI_Model_ArmyTrainHead.AddCancelListener(_ => OnCancelTrain());
    }

    private void RefreshTrainingContent()
    {
        if (m_barracks.Batch is not { } batch || BatchKind is not { } kind)
        {
            // Takes the bar off the countdown, so that a batch that is gone can no longer renew
            // the price or close the window.
            CityHudCountDownManager.Instance.RemoveUiQueue(view.m_pb_time_GameSlider);
            return;
        }

        view.m_lbl_time_cost_desc_LanguageText.text = ClientUtils.FormatComma(batch.Count);
        view.m_lbl_batch_name_LanguageText.Set(kind.name);
        view.m_UI_Model_ArmyTrainHead.SetHead(SoldierProxy.GetArmyHeadIcon(kind));
        // Called once by hand, because registering draws the bar but leaves the callback for each
        // second to the next tick.
        OnImmediatelyComplete();
        CityHudCountDownManager.Instance.AddUiQueue(
            null, view.m_lbl_countdown_LanguageText, view.m_pb_time_GameSlider, EnumQueueType.Training, m_barracks.Index,
            batch.FirstEndTime, batch.EndTime, batch.StartTime, OnImmediatelyComplete, EndCallback);
        // The batch was over before the window showed it, so it is collected after a short delay
        // and not just counted to its end.
        if (batch.EndTime <= ServerNow)
            After(0.02, CollectBatch);
    }

    /// <summary>Who asks for soldiers while trained ones wait gets those, and can give the next order.</summary>
    private void CollectBatch()
    {
        Global<ArmyTrainStatusGlobalMediator>().OnClickGet(m_barracks.Index);
        Close();
    }

    /// <summary>The price of the rest falls with each second.</summary>
    private void OnImmediatelyComplete() => view.m_UI_btn_complete_speedUp.ShowGems(BatchPrice);

    private void EndCallback(long buildingIndex) => After(0.1, Close);

    private void OnSpeedUp() => WorkplaceSpeedUp.Open(m_barracks.Building);

    private void FinishBatch()
    {
        // Number and kind are copied before the request, since the record of a barracks is updated
        // in place and may be changed when the reply is handled.
        if (m_barracks.Batch is { ArmyId: var id, Count: var count })
        {
            Request<MsgGS2CLInstantSpeedUpReply>(
                () => Train.TrainSpeedUpImmediately(id), reply => ImmediatelyCompletedProcess(reply.ErrorCode, id, count));
        }
    }

    private void OnCancelTrain()
    {
        if (m_barracks.Batch is { } batch)
            WorkplaceSpeedUp.AskToCancel(batch);
    }
}
