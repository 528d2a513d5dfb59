/*
 * Follows a purchase from the item list through the game server's grant to the record in the
 * store. The constructor logs in, chooses a character and installs two callbacks: Prices supplies
 * the items and Purchased stands for the server, noting order, player and product. Tests load the
 * items with Initialize before buying, and read the outcome from the callback's code, the granted
 * list and the purchases of the first account. An order left open by a crash or a failed write is
 * settled later through IsDelivered.
 */
using Codes = Client.TessivSDKConstant.ErrorCode;

namespace Client.Tests;

public sealed class PaymentTests : PlatformTest
{
    private readonly List<(long Player, int Product)> _granted = [];
    private readonly List<long> _orders = [];

    public PaymentTests()
    {
        LogIn();
        Sdk.setCharID("5000000001");
        Switches.BuysUnasked = true;
        // Item 7 appears twice, the second time without a price, to show that duplicates are
        // merged and the first price stays.
        StandIn.Prices = () =>
            [new() { recharge_id = 7, price = "4.99" }, new() { recharge_id = 7 }, new() { recharge_id = 8, price = "1" }];
        StandIn.Purchased = (order, player, product) =>
        {
            _orders.Add(order);
            _granted.Add((player, product));
            // Grants item 7 and refuses item 8, though both are noted as having reached the
            // server.
            return product == 7;
        };
    }

    private static TessivPayment Payment => TessivPayment.shareInstance();

    /// <summary>
    /// A separator may group thousands or start the decimals: "4,99" gives 4.99 but "1,200" gives
    /// 1200. The dot that ends "kr." is neither, and an empty text gives 0.
    /// </summary>
    [Theory]
    [InlineData("$ 4.99", "4.99")]
    [InlineData("4,99 €", "4.99")]
    [InlineData("1.234,5 kr.", "1234.5")]
    [InlineData("$1,234.50", "1234.50")]
    [InlineData("¥1,200", "1200")]
    [InlineData("", "0")]
    public void A_price_text_gives_its_number(string text, string number) => Assert.Equal(number, TessivGameItem.PlainPrice(text));

    [Fact]
    public void A_purchase_is_granted_to_the_character_and_remembered()
    {
        var items = Initialize();
        Assert.Equal(["7", "8"], items.Select(item => item.getId()));
        Assert.Equal(("4.99", "4.99", "USD"), (items[0].getShopPrice(), items[0].getPriceAmountMicros(), items[0].getShopCurrencyCode()));
        Assert.Contains("Id:7 Point:0", items[0].ToString());

        Assert.Equal(("", false), Buy("7"));
        Assert.Equal((Codes.InvalidInput, false), Buy("8"));
        // An id that isn't listed is refused by the return value at once, without a request to the
        // server.
        Assert.False(Payment.buyItem("9", null));
        Assert.Equal([(5000000001, 7), (5000000001, 8)], _granted);

        Restart();
        // The refused item 8 leaves no purchase behind; item 7 is read back after a restart, so it
        // was saved.
        Assert.Equal(7, Assert.Single(StandIn.Store.State.Accounts[0].Purchases).Product);
    }

    /// <summary>
    /// Null means that the server gives no verdict: the order stays open and is kept. True closes
    /// the order and keeps the purchase, false removes it.
    /// </summary>
    [Theory]
    [InlineData(null, 1, 1)]
    [InlineData(true, 0, 1)]
    [InlineData(false, 0, 0)]
    public void What_was_being_bought_when_the_game_was_killed_counts_if_the_server_has_granted_it(bool? answer, int open, int noted)
    {
        Initialize();
        StandIn.Purchased = (order, _, _) =>
        {
            _orders.Add(order);
            // Thrown from inside buyItem, it cuts the purchase off after the order has been opened
            // and before any result is stored.
            throw new OperationCanceledException("The process is killed.");
        };
        Assert.Throws<OperationCanceledException>(() => Payment.buyItem("7", null));

        Restart();
        LogIn();
        StandIn.IsDelivered = order =>
        {
            // The question after the restart must concern the very order that was interrupted.
            Assert.Equal(_orders, [order]);
            return answer;
        };
        Initialize();

        var purchases = StandIn.Store.State.Accounts[0].Purchases;
        Assert.Equal((open, noted), (purchases.Count(purchase => purchase.OpenOrder != 0), purchases.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_purchase_that_has_failed_on_a_full_disk_is_forgotten_as_soon_as_there_is_room(bool isRestarted)
    {
        Initialize();
        var (path, aside) = (StandIn.Store.FilePath, StandIn.Store.FilePath + ".aside");
        StandIn.Purchased = (_, _, _) =>
        {
            // A directory takes the place of the store's file, so writing the failure down can't
            // succeed. This is done inside the callback because the open order must already be in
            // the file that is moved aside.
            File.Move(path, aside);
            Directory.CreateDirectory(path);
            return false;
        };
        Assert.Equal((Codes.InvalidInput, false), Buy("7"));
        Directory.Delete(path);
        File.Move(aside, path);

        if (isRestarted)
        {
            // A restart loses what the client held in memory, leaving the old file with its open
            // order. The order must then be closed by asking about delivery, and Purchased throws
            // if the item is bought a second time.
            Restart();
            LogIn();
            StandIn.Purchased = (_, _, _) => throw new InvalidOperationException("The player has been told that this purchase has failed.");
            StandIn.IsDelivered = _ => false;
            Initialize();
        }

        StepUntil(() => StandIn.Store.State.Accounts[0].Purchases.Count == 0, "the order to be closed");
    }

    [Fact]
    public void A_failed_purchase_grants_nothing_and_says_whether_the_player_cancelled()
    {
        Initialize();
        Switches.Failures[SdkRequest.Purchase] = Codes.Cancelled;
        Assert.Equal((Codes.Cancelled, true), Buy("7"));

        Switches.Failures.Clear();
        StandIn.Purchased = null;
        Assert.Equal((Codes.NotAvailable, false), Buy("7"));

        // A purchase limit refuses before the request starts, so buyItem returns false and there
        // is no callback to wait for.
        Switches.PurchaseLimit = TessivPaymentPurchaseLimitation.TessivPaymentPurchaseLimitationUser;
        Assert.False(Payment.buyItem("7", null));
        Assert.Empty(_granted);
    }

    [Fact]
    public void A_store_that_is_not_prepared_lists_its_items_without_prices_and_sells_none()
    {
        Switches.Failures[SdkRequest.PreparePayment] = "1";
        Assert.Equal("0", Initialize()[0].getShopPrice());
        Assert.False(Payment.buyItem("7", null));

        // The failure set above still applies; now the list of items is empty too.
        Switches.EmptyAnswers.Add(SdkRequest.LoadItems);
        Assert.Empty(Initialize());
    }

    private List<TessivGameItem> Initialize() => Await<List<TessivGameItem>>(done => Payment.initialize(items => done(items)));

    /// <summary>
    /// Asserts that the purchase was accepted for processing, so tests of an immediate refusal call
    /// buyItem directly.
    /// </summary>
    private (string Code, bool Cancelled) Buy(string id) =>
        Await<(string, bool)>(done => Assert.True(Payment.buyItem(id, (error, cancelled) => done((error.getCode(), cancelled)))));
}
