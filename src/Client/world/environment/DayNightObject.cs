namespace Client;

/// <summary>Something with a look of its own by night. Each switches after a moment of its own, as lamps are lit one by one.</summary>
public abstract class DayNightObject : Component
{
    private Timer? m_switch;
    private bool m_isLightOn;

    /// <summary>The longest delay, in seconds.</summary>
    public float lightOnRandomTime { get; set; } = 1;

    /// <summary>It replaces a switch that is still waiting.</summary>
    public void SetLightOn(bool isOn)
    {
        if (!IsRunning)
            return;

        m_switch?.Cancel();
        m_switch = Timer.Start(Dice.Range(0, lightOnRandomTime), () => DoSetLightOnNow(m_isLightOn = isOn), owner: this);
    }

    public abstract void DoSetLightOnNow(bool isOn);

    // Whatever was hidden or in its pool as the day broke puts its light out when it returns.
    protected override void OnRunningChanged()
    {
        m_switch?.Cancel();
        if (DayNightManager.Instance is not { } manager)
            return;

        if (!IsRunning)
        {
            manager.UnRegisterNightObject(this);
            return;
        }

        manager.RegisterNightObject(this);
        if (manager.isNight || m_isLightOn)
            SetLightOn(manager.isNight);
    }
}

/// <summary>Gives a building's sprite the material of the night.</summary>
public sealed class DayNightMask : DayNightObject
{
    public const string NightMat = "city_building_night", DayMat = "map_building";

    public void SetCanChangeLight(bool canChange) => Get<MaskSprite>()?.SetCanChangeLight(canChange);

    public override void DoSetLightOnNow(bool isOn)
    {
        if (Get<MaskSprite>() is { CanChangeLight: true } sprite)
            sprite.UpdatedMaterial((isOn ? NightMat : DayMat) + (sprite.isRoad ? "_road" : ""));
    }
}

/// <summary>Shows an effect by night, such as a torch.</summary>
public sealed class DayNightParticle : DayNightObject
{
    public string m_particle_path = "";

    private SceneObject? m_particle;
    private bool m_isWanted;

    public void StopParticle() => m_particle.OrNull()?.GetInChildren<ParticleEmitter>()?.Stop();

    public void DestroyParticle()
    {
        CoreUtils.assetService?.Destroy(m_particle.OrNull());
        (m_particle, m_isWanted) = (null, false);
    }

    public override void DoSetLightOnNow(bool isOn)
    {
        m_isWanted = isOn;
        if (!isOn)
            DestroyParticle();
        else if (m_particle.IsMissing() && m_particle_path.Length > 0)
            CoreUtils.assetService.Instantiate(m_particle_path, OnLoaded);
    }

    private void OnLoaded(SceneObject effect)
    {
        if (this.IsMissing() || !m_isWanted || m_particle.Exists())
        {
            CoreUtils.assetService.Destroy(effect);
            return;
        }

        (m_particle = effect).SetParent(Object, false);
        effect.Position = Object.Position;
        effect.GetInChildren<ParticleEmitter>()?.Play();
    }
}

/// <summary>Shows a glow by night, unless the graphics are low.</summary>
public sealed class DayNightPlane : DayNightObject
{
    public override void DoSetLightOnNow(bool isOn) =>
        Get<Renderer>()?.Enabled = isOn && GraphicManager.GraphicLevel >= CoreUtils.GraphicLevel.MEDIUM;

    protected override void OnCreate() => Get<Renderer>()?.Enabled = false;
}
