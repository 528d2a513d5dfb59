/*
 * Keeps a pass's table row in step with its id and derives its protection state from the synced
 * fields and the server clock.
 */
using Protomsg;

namespace Client;

/// <summary>A pass between two provinces.</summary>
public sealed class PassLandObjData : HolyLandObjData, IPassData
{
    public PassDefine? passDefine;

    public override RssType objectType => RssType.CheckPoint;

    public override int configId
    {
        set => (base.configId, passDefine) = (value, RowOf<PassDefine>(value));
    }

    public override int holyLandStatus
    {
        // Worked out at each read, so protection ends without a message: with finishTime 1000 it
        // holds at 999 and is over at 1000. Not being open outranks it.
        get
        {
            if (status == (int)PassStatusType.KPassStatusTypeNotOpen)
                return NotOpen;
            if (finishTime > 0 && ServerNow < finishTime)
                return FirstProtection;
            return isCaptured ? Contested : NeverTaken;
        }
    }

    public void Set(PassData data) => SetState(data.Status, (long)data.EndTime, data.IsActive, data.IsCaptured, data.LastGuildId);
}
