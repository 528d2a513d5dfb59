namespace Client;

/// <summary>Asks before a step that may be unwise, such as wasting an item.</summary>
internal static class WaryQuestion
{
    private const int ConfirmText = 192009, CancelText = 192010;

    public static void Ask(string question, Action confirmed) =>
        Alert.CreateAlert(question).SetLeftButton(confirmed, Text(ConfirmText)).SetRightButton(null, Text(CancelText)).Show();
}
