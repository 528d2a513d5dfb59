namespace Engine;

/// <summary>The half of drawing a frame that needs no GL: every running camera collects and sorts what it sees.</summary>
public static class FrameRenderer
{
    /// <summary>A film of a script leaves out some of the frames.</summary>
    private const int MostLeftOut = 30;

    private static long s_lastFrame = -MostLeftOut;

    /// <summary>The running cameras, in the order in which they began.</summary>
    internal static List<Camera> Cameras { get; } = [];

    /// <summary>The cameras to draw, in their order.</summary>
    internal static List<Camera> Prepared { get; } = [];

    /// <summary>Whether one of them starts the window's picture anew.</summary>
    internal static bool CoversScreen { get; private set; }

    /// <summary>How many draws the prepared frame takes.</summary>
    public static int DrawCount { get; private set; }

    /// <summary>
    /// Whether somebody sees one frame follow another. A hidden window draws none, and a script that plays off screen only its pictures.
    /// </summary>
    public static bool IsWatched => Time.Frame - s_lastFrame < MostLeftOut;

    /// <summary>Makes the frame ready for <see cref="GraphicsDevice.DrawFrame"/>. The scene must not change in between.</summary>
    public static void Prepare()
    {
        s_lastFrame = Time.Frame;
        Prepared.Clear();
        foreach (var camera in Cameras)
        {
            var place = Prepared.Count;
            while (place > 0 && Prepared[place - 1].Order > camera.Order)
                place--;
            Prepared.Insert(place, camera);
        }

        DropPaintedOver();
        DrawCount = 0;
        foreach (var camera in Prepared)
        {
            camera.Prepare();
            DrawCount += camera.DrawList.Draws.Length + camera.EffectMaterials.Count;
        }
    }

    /// <summary>Leaves out the cameras whose picture a later one wipes off the window.</summary>
    private static void DropPaintedOver()
    {
        CoversScreen = false;
        for (var i = Prepared.Count - 1; i >= 0; i--)
        {
            if (Prepared[i].TargetTexture != null)
                continue;

            if (CoversScreen)
                Prepared.RemoveAt(i);
            else
                CoversScreen = Prepared[i].Clear == ClearMode.Color;
        }
    }
}
