namespace Client;

/// <summary>A citizen runs through the city while the camera looks on; then it returns to the castle.</summary>
public sealed class GuideFilm1(GuideFilm1Data data)
{
    private const float PanMilliseconds = 1000;

    private readonly FilmCitizen m_citizen = new();

    /// <summary>The film is over.</summary>
    public Action? quitCallback;

    private static Vector2 CastlePos => Proxy<CityBuildingProxy>().RolePos;

    public void GuideFilm() => LookAt(CastlePos + FilmPoints.Flat(data.m_cameraPos), CreateCitizen);

    public void CreateCitizen()
    {
        if (FindMediator<CityGlobalMediator>()?.CityBuildingContainer.OrNull() is { } city)
        {
            var root = city.Position.XZ();
            m_citizen.Run(city, CityNpc.Template, data.m_citizenAssetName, root + FilmPoints.Flat(data.m_citizenStartPos),
                root + FilmPoints.Flat(data.m_citizenEndPos), data.m_speed.ElementAtOrDefault(0));
        }

        Timer.Start(data.m_citizenFadeTime, () =>
        {
            m_citizen.FadeOut();
            LookAt(CastlePos, quitCallback);
        });
    }

    /// <summary>Without a camera the conversation goes on all the same.</summary>
    private static void LookAt(Vector2 place, Action? arrived)
    {
        if (WorldMainCamera.Instance is { } camera)
            camera.ViewTerrainPos(place.X, place.Y, PanMilliseconds, arrived);
        else
            arrived?.Invoke();
    }
}
