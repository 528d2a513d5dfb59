namespace Client;

/// <summary>
/// What the player has agreed to, until the server has answered. To ask again meanwhile would leave a question on screen about something that
/// is gone.
/// </summary>
internal static class AnsweredQuestions
{
    private static readonly HashSet<object> s_underWay = [];

    static AnsweredQuestions() => GameLoop.Resetting += s_underWay.Clear;

    public static bool IsUnderWay(object? subject) => subject != null && s_underWay.Contains(subject);

    /// <summary>Gives the order, and waits for the reply to its request.</summary>
    public static void Carry(object subject, Action order)
    {
        var requests = AppFacade.GetInstance().Compose(order);
        foreach (var request in requests.Skip(1))
            Send(request);
        if (requests is [var first, ..] && new RequestLock().Send(first, released: () => s_underWay.Remove(subject)))
            s_underWay.Add(subject);
    }
}
