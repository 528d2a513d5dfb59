using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>One kind of offer that is bought in the platform's store. What a new day or week brings back follows from the times.</summary>
internal abstract class Mall
{
    private const int MallSystem = 30001;

    /// <summary>The rows of <see cref="PriceDefine"/> that it sells.</summary>
    protected abstract RechargeType Products { get; }

    [Entry(EntryOrder.Offers)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [List(turn, player)];

    /// <summary>The client merges single entries, so only the whole list sets a count or a flag back.</summary>
    [DayChange]
    public static void OnNewDay(Turn turn, Player player)
    {
        if (turn.World.IsPlaying(player.Id))
            TellAll(turn, player);
    }

    /// <summary>Grants what the store has sold. It asks for the order later if it has not heard how this ended.</summary>
    public static void Deliver(Turn turn, long order, long playerId, int product)
    {
        Purchase(turn, turn.PlayerOf(playerId), product);
        turn.Save(new DeliveredOrder { Id = order });
    }

    /// <summary>Grants a product of the store, or refuses if the player cannot buy it now.</summary>
    public static void Purchase(Turn turn, Player player, int product)
    {
        var price = turn.Tables.All<PriceDefine>().FirstOrDefault(row => row.recharge_id == product);
        Refusal.Unless(price != null, ErrorCode.KEcshopItemNotExist);
        if (price.recharge_type == (int)RechargeType.KRechargeTypeVip)
            Vip.SellChest(turn, player, turn.Tables.Get<VipDefine>(price.recharge_type_id));
        else
            Kinds<Mall>.All.Single(mall => (int)mall.Products == price.recharge_type).Sell(turn, player, price);
        turn.Raise(player, new Deed(DeedKind.Purchased, Subject: price.recharge_type, Detail: price.id));
    }

    [Gm("purchase PRICE", "grants the product of a row of Price, as the store does")]
    public static void PurchaseByCommand(Turn turn, Player player, GmWords words) =>
        Purchase(turn, player, words.Row<PriceDefine>(turn, 0).recharge_id);

    /// <summary>Whether players with a town hall of this level can enter the mall.</summary>
    protected static bool IsOpen(Turn turn, int townHallLevel) => townHallLevel >= turn.Tables.Get<SystemOpenDefine>(MallSystem).openLv;

    protected static void TellAll(Turn turn, Player player) => turn.Push(player, List(turn, player));

    protected static void Tell(Turn turn, Player player, RechargeMallData entry) =>
        turn.Push(player, new MsgGS2CLRechargeSuccessNotice { Data = entry });

    /// <summary>Gems that were paid for, which also count on the road.</summary>
    protected static void GrantGems(Turn turn, Player player, long gems)
    {
        turn.Grant(player, Goods.Of(CurrencyType.KCurrencyTypeFeeEmoney, gems));
        FirstPurchaseMall.Advance(turn, player, gems);
    }

    protected abstract IEnumerable<RechargeMallData> Entries(Turn turn, Player player);

    protected abstract void Sell(Turn turn, Player player, PriceDefine price);

    private static MsgGS2CLRechargeMallListNotice List(Turn turn, Player player) => new()
    {
        DailyReceivedDate = OfferRules.DateOf(DailyMall.FreeBox(turn, player).ClaimTime),
        DataList = new() { Datas = { Kinds<Mall>.All.SelectMany(mall => mall.Entries(turn, player)) } },
    };
}

/// <summary>An order of the store whose goods have been given. The id is the store's.</summary>
[Table("delivered_orders")]
internal sealed class DeliveredOrder : KeyedRow;
