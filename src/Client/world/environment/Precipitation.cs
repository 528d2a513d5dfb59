/*
 * Keeps at most one effect object for its kind of weather and matches it to IsOn, which Start and
 * Stop flip. Start loads the template when no object exists; once the load ends, the callback
 * reads IsOn again and either attaches and plays the object or destroys it.
 */
namespace Client;

/// <summary>The effect of one kind of weather, which may be stopped while it still loads.</summary>
/// <param name="isKept">Its object waits for the next time.</param>
internal sealed class Precipitation(bool isKept)
{
    private SceneObject? m_effect;
    private bool m_isLoading;

    public bool IsOn { get; private set; }

    private ParticleEmitter? Emitter => m_effect.OrNull()?.Get<ParticleEmitter>();

    public void Start(string template, WeatherMgr sky)
    {
        if (IsOn)
            return;

        IsOn = true;
        // During a load only IsOn changes, so a stop and a new start before it ends still yield
        // one object.
        if (m_effect.Exists())
            Emitter?.Play();
        else if (!m_isLoading)
            Load(template, sky);
    }

    public void Stop()
    {
        if (!IsOn)
            return;

        IsOn = false;
        Emitter?.Stop();
        if (!isKept)
            CoreUtils.assetService.Destroy(m_effect.OrNull());
    }

    private void Load(string template, WeatherMgr sky)
    {
        m_isLoading = true;
        CoreUtils.assetService.Instantiate(template, effect =>
        {
            m_isLoading = false;
            if (!IsOn || sky.IsMissing())
            {
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            (m_effect = effect).SetParent(sky.Object, false);
            effect.LocalPosition = Vector3.UnitZ * sky.m_particle_pos_offset;
            Emitter?.Play();
        });
    }
}
