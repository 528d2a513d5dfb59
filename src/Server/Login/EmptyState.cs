using Google.Protobuf;

namespace Server;

/// <summary>What is true of every player while a feature has no server side. The feature moves its line into its own folder.</summary>
internal static class EmptyState
{
    // Later(shops): VIP levels and boxes.
    [Entry(EntryOrder.Vip)]
    public static IMessage[] Vip(Turn turn, Player player) => [new MsgGS2CLVipInfoNotice()];

    // Later(shops): offers, the merchant and the VIP store.
    [Entry(EntryOrder.Offers)]
    public static IMessage[] Shops(Turn turn, Player player) =>
    [
        new MsgGS2CLRechargeMallListNotice { DataList = new() },
        new MsgGS2CLShopNotice { ShopData = new() { ShopType = (uint)ShopType.KShopTypeMystery } },
        new MsgGS2CLShopNotice { ShopData = new() { ShopType = (uint)ShopType.KShopTypeVip } },
    ];

    // Later(guide): the three lines of tasks.
    [Entry(EntryOrder.Tasks)]
    public static IMessage[] Tasks(Turn turn, Player player) =>
        [new MsgGS2CLTaskInfoNotice { Chapter = new(), Branch = new(), Daily = new() }];

    /// <summary>The client shows no city before this one.</summary>
    [Entry(EntryOrder.HiddenCity)]
    public static IMessage[] HiddenCity(Turn turn, Player player) => [new MsgGS2CLRecoverHideCastleNotice()];
}
