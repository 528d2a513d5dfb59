namespace Client;

/// <summary>The shadows of clouds that pass over the land by day, coming and going in phases.</summary>
[Serializable]
public sealed class CloudShadowMovingEffect : PostRenderComponentBase
{
    public Material? m_effectMaterial;

    /// <summary>Played in a loop.</summary>
    public ShadowAlphaData[] m_shadowAlphaDataArr = [];

    /// <summary>The camera's levels at which it runs.</summary>
    public int[] validLodArr = [1];

    private static readonly ShaderProperty s_cloudAlpha = "_CloudAlpha";

    private const float DuskSeconds = 1;

    private bool m_lodValid;
    private float m_curShadowTime, m_daylight;
    private int m_phase;

    public float ShadowAlpha { get; private set; } = 1;

    private bool IsShown => enabled && m_effectMaterial != null && m_lodValid && m_daylight > 0;

    public override void Init(PostRenderContext context)
    {
        base.Init(context);
        LevelDetailManager.Instance?.AddLodChangeHandler(OnUpdateLod);
    }

    public override void OnDestroy() => LevelDetailManager.Instance?.RemoveLodChangeHandler(OnUpdateLod);

    public void OnUpdateLod() =>
        m_lodValid = LevelDetailCamera.instance is { } camera && validLodArr.Contains(camera.GetLodLevelByDxf(Common.GetLodDistance()));

    public override void OnLateUpdate()
    {
        m_daylight = Mathf.MoveTowards(m_daylight, DayNightManager.Instance is { isNight: true } ? 0 : 1, Time.Delta / DuskSeconds);
        if (!IsShown || m_shadowAlphaDataArr.Length == 0)
            return;

        var phase = m_shadowAlphaDataArr[m_phase];
        ShadowAlpha = phase.CalcAlpha(m_curShadowTime += Time.Delta);
        if (m_curShadowTime >= phase.m_duration)
            (m_curShadowTime, m_phase) = (m_curShadowTime - phase.m_duration, (m_phase + 1) % m_shadowAlphaDataArr.Length);
    }

    /// <summary>The material to lay over this frame's picture, if any.</summary>
    public Material? Render()
    {
        if (!IsShown || ShadowAlpha <= 0)
            return null;

        m_effectMaterial!.SetFloat(s_cloudAlpha, ShadowAlpha * m_daylight);
        return m_effectMaterial;
    }
}

/// <summary>One phase of the clouds' shadows.</summary>
[Serializable]
public sealed class ShadowAlphaData
{
    public float m_duration = 1;

    /// <summary>From 0 to 1 over the phase.</summary>
    public Curve m_animationCurve = Curve.Linear(0, 0, 1, 1);

    public float CalcAlpha(float time) => m_animationCurve.Evaluate(time / m_duration);
}
