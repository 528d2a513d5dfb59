namespace Client;

/// <summary>Small operations that many windows share.</summary>
public static class GameHelper
{
    public const float ServerUnitsPerClientUnit = 1000;

    private const float JumpMilliseconds = 500;
    private const double SliderSoundSeconds = 0.1;

    private static double s_lastPlayTime;

    /// <summary>Called for each step of a slider. It keeps the pace of a tick sound, though sliders have none at present.</summary>
    public static void PlaySoundSlider()
    {
        if (Time.RealNow - s_lastPlayTime >= SliderSoundSeconds)
            s_lastPlayTime = Time.RealNow;
    }

    /// <summary>Takes the world camera to a place, and to a zoom from which the place can be seen. It returns at once.</summary>
    public static void CoordinateJumpMarkerPos(float x, float y, bool isServerUnitToClientUnit)
    {
        if (WorldMainCamera.Instance is not { } camera)
            return;

        var place = new Vector2(x, y) / (isServerUnitToClientUnit ? ServerUnitsPerClientUnit : 1);
        var current = camera.getCurrentCameraDxf();
        var tactical = camera.getCameraDxf("map_tactical");
        if (current < camera.getCameraDxf("showbuild"))
        {
            camera.SetCameraDxf(tactical, JumpMilliseconds, () => camera.ViewTerrainPos(place.X, place.Y, JumpMilliseconds));
            return;
        }

        var zoom = current > camera.getCameraDxf("TacticsToStrategy1") ? tactical : current;
        camera.ViewTerrainPos(place.X, place.Y, JumpMilliseconds, () => camera.SetCameraDxf(zoom, JumpMilliseconds));
    }

    /// <summary>A translator from any language into the game's.</summary>
    public static TessivTranslator GetTranslator()
    {
        var language = LanguageUtils.GetLanguage();
        var target = Data.Find<LanguageSetDefine>(language)?.translate ?? (SystemLanguage)language switch
        {
            SystemLanguage.Chinese => TessivLanguage.Zh_CN,
            SystemLanguage.Turkish => TessivLanguage.Tr,
            _ => TessivLanguage.Ar,
        };
        return new TessivTranslator(TessivLanguage.auto, target);
    }
}
