namespace Client;

/// <summary>
/// What the player has agreed to destroy, until the server has answered. To ask about it again meanwhile would leave a question on screen
/// about something that is gone.
/// </summary>
internal static class DestructiveOrders
{
    private static readonly HashSet<object> s_underWay = [];

    static DestructiveOrders() => GameLoop.Resetting += s_underWay.Clear;

    public static bool IsUnderWay(object? thing) => thing != null && s_underWay.Contains(thing);

    /// <summary>Gives the order, and waits for the reply to its request.</summary>
    public static void Give(object thing, Action order)
    {
        var requests = AppFacade.GetInstance().Compose(order);
        foreach (var request in requests.Skip(1))
            Send(request);
        if (requests is [var first, ..] && new RequestLock().Send(first, released: () => s_underWay.Remove(thing)))
            s_underWay.Add(thing);
    }
}
