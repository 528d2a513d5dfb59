// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Takes the chapters of the record schema to the tasks' proxy, and tells when the merchant has come.</summary>
public sealed class QuestRecordsCMD : GameCmd
{
    public const string MerchantPush = "30255";

    private const long Received = 1;
    private const float MerchantTipSeconds = 2;

    public override void Execute(Notification notification)
    {
        if (notification.Name == MerchantPush)
            Tip.CreateTip(new Tip.OtherAssetData(RS.Tip_MysteryStore, null, MerchantTipSeconds)).Show();
        if (notification.Body is Task_ChapterFinish.response finished)
            Notify(CmdConstant.ChapterIdChange, finished.chapterId);
        if (notification.Body is not Dictionary<long, ChapterTaskInfo> tasks)
            return;

        foreach (var task in tasks.Values.Where(task => task.status == Received))
            Proxy<TaskProxy>().SetTaskChapterReceived(task.taskId);
    }
}
