/*
 * Gives the item window tests an empty bag and helpers that change the server's state and then
 * wait until the client shows it. Without that wait a test could open a window on old counts.
 */
using Server;

namespace Client.Tests;

/// <summary>A player whose bag and purse a test fills on the server.</summary>
public abstract class ItemWindowTest : PlayerTest
{
    protected const string Row = "UI_Item_StandardUseItem";
    /// <summary>
    /// The same path as CancelButton, but in some questions the left button is the one that goes
    /// ahead.
    /// </summary>
    protected const string LeftButton = CancelButton;

    protected ItemWindowTest()
    {
        Driver.Patience = 5;
        TipRemindProxy.HideRemindIgnoreTime(TipRemindProxy.StoreBuyRemind);
        // Copied to a list first, because Hold changes the bag that is being walked.
        foreach (var item in Bag.Items.Values.ToList())
            Hold(item.ItemID, 0);
    }

    protected static BagProxy Bag => Shortcuts.Proxy<BagProxy>();

    protected static CurrencyProxy Purse => Shortcuts.Proxy<CurrencyProxy>();

    protected void Hold(int itemId, long count)
    {
        // The server takes a difference, so a bag of 7 that shall hold 3 is changed by -4.
        var by = count - Bag.GetItemNum(itemId);
        LocalServer.Run(turn =>
        {
            Server.Bag.Change(turn, turn.PlayerOf(1), itemId, by);
            return 0;
        });
        StepUntil(() => Bag.GetItemNum(itemId) == count, "the item");
    }

    protected void Grant(Protomsg.CurrencyType currency, long amount)
    {
        // Listening starts before the grant, or the notice could be missed. Unlike Hold, this adds
        // to what is there.
        var told = Listen(nameof(Protomsg.MsgGS2CLPlayerAttributeNotice));
        LocalServer.Run(turn => turn.Grant(turn.PlayerOf(1), Goods.Of(currency, amount)));
        StepUntil(() => told.Count > 0, "the currency");
    }

    /// <summary>The path of the topmost row that shows the text.</summary>
    protected string RowWith(string text)
    {
        Driver.Pause(0.4);
        // Matches part of the text, so "Owned: 1" would also find "Owned: 10".
        return Enumerable.Range(0, 8).Select(i => $"{Row}[{i}]").Where(path => Driver.TextOf(path).Contains(text))
            .MaxBy(path => LoosePath.Find(path)!.Position.Y) ?? throw new InvalidOperationException($"No row shows \"{text}\".");
    }

    protected void Agree(string question, string button)
    {
        Driver.Expect("UI_Common_Alert", question);
        Driver.Tap(button);
    }

    protected void Expect<T>(T expected, Func<T> actual) =>
        Driver.WaitUntil(() => Equals(expected, actual()), () => $"{actual()} is not {expected}.");
}
