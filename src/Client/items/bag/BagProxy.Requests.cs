using Protomsg;

namespace Client;

// Using and buying items. ItemMsgGlobalMediator shows the refusals of all of these.
public sealed partial class BagProxy
{
    /// <summary>The <see cref="UseItemTarget"/> of a queue; 0 for none.</summary>
    public int SpeedUPTypeToUseItemTarget(EnumSpeedUpType type) =>
        type is >= EnumSpeedUpType.buiding and <= EnumSpeedUpType.heal ? (int)type : 0;

    public void UseItem(int itemId, long count) => UseItemWithParams(itemId, count);

    public void UseItemWithParams(int itemId, long count, params IEnumerable<long>? param) =>
        Send(new MsgCL2GSItemUseRequest { Id = (uint)itemId, Count = uint.CreateSaturating(count), Params = { Unsigned(param) } });

    /// <param name="chooseIndex">The position of the reward in the chest's list.</param>
    /// <param name="transToRes">The chosen pack is opened at once.</param>
    /// <param name="transToAddSpeed">The chosen speed-up is used at once.</param>
    public void UseSelfChooseGift(int itemId, long count, int chooseIndex, bool transToRes = false, bool transToAddSpeed = false)
    {
        List<long> param = transToAddSpeed ? [1, chooseIndex] : [chooseIndex];
        if (transToRes)
            param.Add(1);
        UseItemWithParams(itemId, count, param);
    }

    public void BuyAndUseItemWithParams(int itemId, long count, params IEnumerable<long>? param) =>
        Send(new MsgCL2GSItemBuyAndUseRequest { Id = (uint)itemId, Count = uint.CreateSaturating(count), Params = { Unsigned(param) } });

    public void BuyItem(int itemId, long count) =>
        Send(new MsgCL2GSItemBuyRequest { Id = (uint)itemId, Count = uint.CreateSaturating(count) });

    public void UseSummonItem(int itemId) => Send(new MsgCL2GSSummonMonsterItemRequest { Id = (uint)itemId });

    /// <param name="type">The kind of queue, as <see cref="SpeedUPTypeToUseItemTarget"/> gives it.</param>
    /// <param name="id">Which queue of that kind.</param>
    public void QuickUseMultiProps(IEnumerable<ItemParamInfo> info, int type, long id, MultiItemUseType useType) =>
        Send(new MsgCL2GSItemMultiUseRequest
        {
            ItemParamInfo = { info },
            TargetType = (uint)type,
            TargetId = (uint)id,
            UseType = (uint)useType,
        });

    private static IEnumerable<ulong> Unsigned(IEnumerable<long>? values) => values?.Select(value => (ulong)value) ?? [];
}
