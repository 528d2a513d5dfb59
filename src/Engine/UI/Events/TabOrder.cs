namespace Engine.UI;

/// <summary>Tab leads from one text field to the next, in the order of the tree, and with Shift back.</summary>
internal static class TabOrder
{
    private const KeyModifiers OfOthers = KeyModifiers.Control | KeyModifiers.Alt | KeyModifiers.Command;

    public static void Follow(KeyEvent key)
    {
        if (key.Key != Key.Tab || (key.Modifiers & OfOthers) != 0)
            return;

        var fields = Canvas.All.Where(canvas => canvas.IsRoot).SelectMany(canvas => canvas.Object.GetAllInChildren<InputField>())
            .Where(IsInReach).ToList();
        if (fields.Count == 0)
            return;

        var current = fields.FindIndex(field => field.IsSelected);
        var next = key.Modifiers.HasFlag(KeyModifiers.Shift) ? Math.Max(current, 0) + fields.Count - 1 : current + 1;
        fields[next % fields.Count].Select();
    }

    /// <summary>A field that lies beneath another window, or has been scrolled out of view, could not be clicked either.</summary>
    private static bool IsInReach(InputField field)
    {
        var center = field.RectTransform.LocalToScreen(field.RectTransform.Rect.Center);
        return field.AcceptsInput && UIRaycast.Top(center).Object?.IsWithin(field.Object) == true;
    }
}
