namespace Client;

/// <summary>Asks before an item is used of which a part would be lost. The button in the usual place of consent declines.</summary>
internal static class WasteQuestion
{
    private const int ConfirmText = 192009, CancelText = 192010;

    public static void Ask(string question, Action confirmed) =>
        Alert.CreateAlert(question).SetLeftButton(confirmed, Text(ConfirmText)).SetRightButton(null, Text(CancelText)).Show();
}
