/*
 * Computes the size on creation only, from the screen's pixels, so a later resize changes nothing
 * here.
 */
using Engine.UI;

namespace Client;

/// <summary>Sizes its rectangle once, so that a picture made for 1440 × 810 covers the screen.</summary>
public class NbUIStrench : Component
{
    private const int DesignWidth = 1440;
    private const int DesignHeight = 810;

    protected override void OnCreate() => Object.Rect()?.Size = CoveringSize(Screen.Width, Screen.Height);

    private static Vector2 CoveringSize(int screenWidth, int screenHeight)
    {
        if (screenWidth * DesignHeight >= screenHeight * DesignWidth)
        {
            // Height counts as 810 units: 2400 × 1080 gives 1800 × 1012, since integer division
            // drops the half.
            var width = screenWidth * DesignHeight / screenHeight;
            return new Vector2(width, width * DesignHeight / DesignWidth);
        }

        // Narrower screens fix the width at 1440 instead: 1024 × 768 gives 1920 × 1080.
        var height = screenHeight * DesignWidth / screenWidth;
        return new Vector2(height * DesignWidth / DesignHeight, height);
    }
}
