/*
 * Keeps a list of live clouds, each with the band it was made for, and tops it up over time.
 * UpdateLod picks the band from the zoom and sends clouds of other bands into their fade-out; no
 * cloud is spawned before it has found a band. Each frame OnUpdate first steps the clouds and
 * drops the finished ones, then passes the count of the present band to UpdateSpawn, which loads
 * one cloud at a time and has Launch set it up.
 */
namespace Client;

/// <summary>Lets clouds drift through the far view. Each band of zooms has its own, which fade as the camera leaves it.</summary>
public sealed class CloudManager : MonoSingleton<CloudManager>
{
    /// <summary>A band reaches from one zoom to the next.</summary>
    public float[] m_lod_array = [3000, 7000, 99999];

    /// <summary>The zoom from which the clouds are high ones.</summary>
    public float m_highDistance = 7000;

    public float m_minSpawnTime = 1;
    public FloatRange m_spawnTimeRange = new(1, 3), m_scaleValueRange = new(0.5f, 3), m_startFadeTimeRange = new(2, 3);
    public CloudSet m_mid = new(), m_high = new() { scaleRateBase = 2, transparency = new(0.5f, 1), height = new(0.6f, 0.7f) };

    private const int NoBand = -1, Few = 2;

    private readonly List<(Cloud Cloud, int Band)> m_clouds = [];
    private int m_curLevel = NoBand;
    /// <summary>
    /// The zoom here is the one seen by the last UpdateLod; Set and Launch both rely on it.
    /// </summary>
    private float m_spawnCountdown, m_curDxf;
    private Vector3 m_lastCameraPos;
    private bool m_isCloudLoading;

    public Camera? mainCamera => WorldMainCamera.Instance?.m_Camera;

    private CloudSet Set => m_curDxf < m_highDistance ? m_mid : m_high;

    public void UpdateLod()
    {
        m_curDxf = Common.GetLodDistance();
        var band = NoBand;
        // Walking down lets the lower band win at a shared limit: 7000 gives band 0, while 2000
        // gives NoBand.
        for (var i = m_lod_array.Length - 2; i >= 0; i--)
            band = m_curDxf >= m_lod_array[i] && m_curDxf <= m_lod_array[i + 1] ? i : band;
        if (band == m_curLevel)
            return;

        (m_curLevel, m_spawnCountdown) = (band, 0.1f);
        // The old clouds stay in the list while they fade, and UpdateCloud removes them once they
        // are destroyed.
        foreach (var (cloud, of) in m_clouds)
        {
            if (of != band && cloud.Exists())
                cloud.SetFadeOut(Cloud.FadeOutSeconds);
        }
    }

    public void ClearAllCloud()
    {
        foreach (var (cloud, _) in m_clouds)
            CoreUtils.assetService.Destroy(cloud.Object.OrNull());
        m_clouds.Clear();
    }

    protected override void OnStart() => LevelDetailManager.Instance?.AddLodChangeHandler(UpdateLod);

    protected override void Clear() => LevelDetailManager.Instance?.RemoveLodChangeHandler(UpdateLod);

    protected override void OnUpdate()
    {
        if (mainCamera is not { } camera)
            return;

        if (GraphicManager.QualitySetData.OpenCloudSystem)
            UpdateSpawn(camera.Object.Position == m_lastCameraPos, UpdateCloud());
        else
            ClearAllCloud();
        m_lastCameraPos = camera.Object.Position;
    }

    /// <returns>How many the present band has.</returns>
    private int UpdateCloud()
    {
        var count = 0;
        // Goes backwards, so that RemoveAt shifts only entries already visited.
        for (var i = m_clouds.Count - 1; i >= 0; i--)
        {
            var (cloud, band) = m_clouds[i];
            cloud.OrNull()?.UpdateCloud();
            if (cloud.Exists() && !cloud.isDestroy)
            {
                count += band == m_curLevel ? 1 : 0;
                continue;
            }

            CoreUtils.assetService.Destroy(cloud.Object.OrNull());
            m_clouds.RemoveAt(i);
        }

        return count;
    }

    private void UpdateSpawn(bool isResting, int count)
    {
        if (m_curLevel == NoBand)
            return;

        // With two clouds or fewer a long wait is cut to m_minSpawnTime, so a sky that has just
        // emptied fills soon.
        m_spawnCountdown = (count <= Few ? Math.Min(m_spawnCountdown, m_minSpawnTime) : m_spawnCountdown) - Time.Delta;
        if (m_spawnCountdown >= 0 || m_isCloudLoading)
            return;

        // Only a resting camera over a sky more than half full gets the longer random wait; with
        // maxCount 10 that begins at 6 clouds.
        m_spawnCountdown = isResting && count > Set.maxCount / 2f ? Draw(m_spawnTimeRange) : m_minSpawnTime;
        if (count < Set.maxCount && Set.names.Length > 0)
            Load(Set.names[Dice.Range(0, Set.names.Length)], m_curLevel);
    }

    private void Load(string name, int band)
    {
        m_isCloudLoading = true;
        CoreUtils.assetService.Instantiate(name, made =>
        {
            m_isCloudLoading = false;
            // The band may have changed during the load, and such a cloud would belong to the
            // wrong zoom. The flag is cleared before this check, or a rejected cloud would block
            // all later loads.
            if (this.IsMissing() || band != m_curLevel || made.Get<Cloud>() is not { } cloud)
            {
                CoreUtils.assetService.Destroy(made);
                return;
            }

            Launch(cloud, Set);
            m_clouds.Add((cloud, band));
        });
    }

    private void Launch(Cloud cloud, CloudSet set)
    {
        // At zoom 6000, with a base of 1 and a first limit of 3000, size is 2.
        var size = m_curDxf * set.scaleRateBase / m_lod_array[0];
        (cloud.m_speed, cloud.m_scale) = (size * Draw(set.speed), Draw(set.startScale));
        (cloud.m_scaleSpeed, cloud.m_needAdjustScalePos) = ((1 - cloud.m_scale) / Draw(set.growTime), set == m_mid);
        (cloud.m_lifeTime, cloud.m_transparency) = (Draw(set.lifeTime), Draw(set.transparency));
        cloud.Object.LocalScale = new Vector3(cloud.m_scaleRate = size * Draw(m_scaleValueRange));

        // High clouds also begin out of sight, and drift in.
        var height = m_curDxf * Draw(set.height) / mainCamera!.FieldOfView;
        // This plane holds the points at the cloud's height, so the corners bound what the camera
        // sees there.
        var corners = Common.GetCameraCornors(mainCamera, new Plane(Vector3.UnitY, -height));
        var (left, right, near, far) = (corners[3].X, corners[2].X, corners[0].Z, corners[3].Z);
        // The extra room in X is on the left only, since clouds drift to their right.
        var (ahead, beyond) = set == m_high ? (0.3f * (right - left), 0.2f * (far - near)) : (0, 0);
        cloud.Object.Position = new Vector3(Dice.Range(left - ahead, right), height, Dice.Range(near - beyond, far + beyond));
        cloud.SetFadeIn(Draw(m_startFadeTimeRange));
        // Takes the first step at once, or the cloud would stand at full size and unfaded until
        // the next update.
        cloud.UpdateCloud();
    }

    private static float Draw(FloatRange range) => Dice.Range(range.Min, range.Max);
}
