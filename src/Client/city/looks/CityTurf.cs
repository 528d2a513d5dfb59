namespace Client;

/// <summary>
/// On the turf inside a city's wall. While it is in view it tells the land's shader what lies hidden under it, so that nobody works that out.
/// </summary>
public sealed class CityTurf : Component
{
    /// <summary>From the city's middle to the wall, in cells.</summary>
    public float halfSide;

    /// <summary>The cells inside the wall where the turf may be worn thin, and some more.</summary>
    private const float Worn = 1;

    /// <summary>Cities stand farther apart than twice that.</summary>
    private const float FarthestView = 4;

    private static readonly ShaderProperty s_turf = "_Turf";
    private static CityTurf? s_inView;

    protected override void OnBeforeDraw()
    {
        if (WorldMainCamera.Instance is { } camera && Vector2.Distance(camera.viewCenter, Object.Position.XZ()) < FarthestView)
            Tell((halfSide - Worn) * CityObjData.CITY_GRID_SIZE);
        else
            Leave();
    }

    protected override void OnRunningChanged()
    {
        if (!IsRunning)
            Leave();
    }

    private void Leave()
    {
        if (s_inView == this)
            Tell(0);
    }

    private void Tell(float reach)
    {
        s_inView = reach > 0 ? this : null;
        ShaderGlobals.Values.SetVector(s_turf, new Vector4(Object.Position.XZ(), reach, 0));
    }
}
