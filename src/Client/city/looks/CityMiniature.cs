namespace Client;

/// <summary>
/// On a town hall: once its city shows nothing else, the hall gives way to one picture of the whole town in the city's middle.
/// </summary>
public sealed class CityMiniature : Component
{
    private const int AloneLevel = 2;

    public SceneObject near = null!, afar = null!;

    /// <summary>What a tap on the picture hits.</summary>
    public SceneObject reach = null!;

    /// <summary>The picture's size over the zoom, whatever the hall's is.</summary>
    public Curve scaleCurve = Curve.Constant(1);

    private LevelDetailCity? m_city;
    private int m_level;
    private bool m_standsAlone;

    /// <summary>The houses around it are still to come, so the picture stands for them from near by too.</summary>
    [NotCopied]
    public bool IsAwaitingTown { get; set; }

    /// <summary>The picture that stands for the hall at this zoom.</summary>
    public SceneObject Shown => afar.Active ? afar : near;

    private float Scale => scaleCurve.Evaluate(LevelDetailManager.Instance?.GetLodDistance() ?? 0) / Object.LocalScale.X;

    /// <summary>A city whose wall goes as soon as the camera leaves the city view: it becomes its miniature at once.</summary>
    public static void SkipThinning(LevelDetailCity? city)
    {
        if (city?.m_lod_array is [var close, _, .. var rest])
            city.m_lod_array = [close, close, .. rest];
    }

    /// <summary>The hall has no city around it and stands for one.</summary>
    public void StandAlone()
    {
        m_standsAlone = true;
        near.SetActive(false);
        afar.SetActive(true);
    }

    protected override void OnLateUpdate()
    {
        if (m_standsAlone)
        {
            afar.LocalScale = new Vector3(Scale);
            return;
        }

        if ((m_city ??= Object.Parent?.Get<LevelDetailCity>()) is not { } city)
            return;

        if (m_level != (m_level = IsAwaitingTown ? AloneLevel : city.GetCurrentLodLevel()))
        {
            near.SetActive(m_level < AloneLevel);
            afar.SetActive(m_level == AloneLevel);
            reach.SetActive(m_level == AloneLevel);
        }

        if (m_level != AloneLevel)
            return;

        afar.LocalScale = reach.LocalScale = new Vector3(Scale);
        afar.LocalPosition = reach.LocalPosition = -Object.LocalPosition / Object.LocalScale.X;
    }
}
