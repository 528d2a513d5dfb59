using Engine.UI;

namespace Client;

// Fitting texts into their controls.
public static partial class ClientUtils
{
    /// <summary>Shows the content; what is too wide is cut, three characters at a time, and marked as shortened.</summary>
    public static void FormatBeyondText(Text control, string content)
    {
        const int Step = 3;
        const float RoomForMark = 15;

        var width = control.Object.Rect()!.Width;
        control.text = content;
        if (control.PreferredWidth <= width)
            return;

        var count = SubStringGetTotalIndex(content);
        do
        {
            count -= Step;
            control.text = FirstCharacters(content, count);
        }
        while (count > 0 && control.PreferredWidth > width);

        if (width - control.PreferredWidth < RoomForMark)
            count -= Step;
        control.text = Text(300250, FirstCharacters(content, count));
    }

    private static string FirstCharacters(string text, int count) => count > 0 ? SubStringUTF8(text, 1, count) : "";
}
