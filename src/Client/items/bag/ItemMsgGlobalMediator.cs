/*
 * Passes the server's item notices on to BagProxy and turns the replies to using, buying, trading
 * and summoning into tips, windows or notifications. Listen binds each message to its handler, and
 * no state is kept between them. A reply with an ErrorCode other than 0 shows the player nothing
 * here.
 */
using Protomsg;

namespace Client;

/// <summary>Feeds the bag, and tells the player what came of using or buying an item.</summary>
public sealed class ItemMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(ItemMsgGlobalMediator);

    private const int BuilderContractSubType = 2;
    private const int FogMapItem = 502100001;
    private const int UsedText = 128012;
    private const int SummonedText = 128009;
    private const int FogClearedText = 181147;
    private const int ContractRewardText = 180535;
    private const int MapRewardText = 128019;

    private static BagProxy Bag => Proxy<BagProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLAllItemNotice>(notice => Bag.UpdateAllItem(notice));
        On<MsgGS2CLUpdateItemNotice>(notice => Bag.UpdateItem(notice));
        On<MsgGS2CLItemUseReply>(OnUsed);
        On(CmdConstant.SystemDayTimeChange, () => Bag.ClearForgeEquipRedDot());
        On<MsgGS2CLItemBuyAndUseReply>(OnBoughtAndUsed);
        On<MsgCL2GSExchangeClearFogItemReply>(OnMapExchanged);
        On<MsgGS2CLSummonMonsterItemReply>(OnSummoned);
    }

    private static void OnUsed(MsgGS2CLItemUseReply reply)
    {
        // Sent before the error check, so listeners hear of a failed use as well.
        Notify(CmdConstant.ItemUse);
        if (reply.ErrorCode != 0)
            return;

        var hasReward = reply.Reward is { Res.Count: > 0 };
        var item = Data.Find<ItemDefine>((int)reply.Id);
        // An id without a row in the table only costs the tip; the steps below still run.
        if (item != null)
            Tip.CreateTip(Text(UsedText, LanguageUtils.getTextFormat(item.name), ClientUtils.FormatComma(reply.Count))).Show();
        // The contract's reward has its own window, and the return keeps it from being announced
        // again at the end.
        if (hasReward && item is { type: (int)ItemType.KItemTypeFunction, subType: BuilderContractSubType })
        {
            UI.s_itemCollection.Show(new ItemCollectionData { Reward = reply.Reward, LanguageID = ContractRewardText });
            return;
        }

        if (reply.Id == FogMapItem)
            Tip.CreateTip(FogClearedText).Show();
        // Announces the reward only if nothing else tells of it: the id must not be one whose
        // reward the bag takes as told, nor the item one that the bag counts. An id without a
        // table row cannot be counted, so it passes the second test.
        if (hasReward && !Bag.IsRewardTold(reply.Id) && (item == null || !Bag.IsCounted(item)))
            RewardGetWinMediator.Announce(reply.Reward);
    }

    private static void OnBoughtAndUsed(MsgGS2CLItemBuyAndUseReply reply)
    {
        if (reply.ErrorCode == 0)
            Notify(CmdConstant.ItemBuyAndUse, reply);
    }

    private static void OnMapExchanged(MsgCL2GSExchangeClearFogItemReply reply)
    {
        if (reply.ErrorCode == 0)
            UI.s_itemCollection.Show(new ItemCollectionData { Reward = reply.Reward, LanguageID = MapRewardText });
    }

    private static void OnSummoned(MsgGS2CLSummonMonsterItemReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        // The tip and the camera move are independent: an unknown item still moves the camera, and
        // a reply without a position still gives the tip.
        if (Data.Find<ItemDefine>((int)reply.Id) is { } item)
            Tip.CreateTip(Text(SummonedText, LanguageUtils.getTextFormat(item.name))).Show();

        if (reply.Position != null)
            Proxy<RssProxy>().MoveCameraBySummon(PosHelper.ServerPosToClient(reply.Position), (long)reply.EntityId);
    }
}
