namespace Client;

/// <summary>Several buttons that take turns in one place.</summary>
public static class ButtonPlace
{
    /// <summary>
    /// Shows those that are offered now. One that the pointer rests on stays instead, disabled, until it has left: a tap that was meant for
    /// it must not hit what takes its place.
    /// </summary>
    /// <param name="refresh">Shows them again.</param>
    /// <param name="buttons">All that ever stand there.</param>
    public static void Show(Action refresh, params ReadOnlySpan<(ButtonSubView Button, bool IsOffered)> buttons)
    {
        ButtonSubView? held = null;
        foreach (var (button, isOffered) in buttons)
        {
            var stays = !isOffered && button.HasTurn && PointerRest.IsOn(button.gameObject);
            PointerRest.WhenLeft(button.gameObject, stays ? refresh : null);
            if (stays)
                held = button;
        }

        foreach (var (button, isOffered) in buttons)
        {
            button.HasTurn = held == null ? isOffered : button == held;
            button.SetVisible(button.HasTurn);
            button.Enable(button != held);
        }
    }
}
