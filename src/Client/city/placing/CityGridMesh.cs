namespace Client;

/// <summary>The city's cells as one mesh, which fades in when a building is lifted. It goes when it has faded out.</summary>
public sealed class CityGridMesh : Component
{
    private const string Tile = "building_move_bottom_road";
    private const float FadeInSeconds = 0.2f, FadeOutSeconds = 0.5f;

    private static readonly ShaderProperty s_color = "_Color";

    private Mesh? m_mesh;
    private Color? m_color;
    private STATE m_state;
    private float m_fade_time;

    public enum STATE
    {
        NORMAL,
        FADE_IN,
        FADE_OUT,
    }

    private MeshRenderer Renderer => Get<MeshRenderer>()!;

    /// <param name="pos">The middles of the cells, as pairs of x and z.</param>
    /// <param name="count">The numbers of it that count.</param>
    public void ShowMesh(float[] pos, int count) => CoreUtils.assetService.LoadAssetAsync<SceneObject>(Tile, record =>
    {
        if (this.IsMissing() || (record.asset() as SceneObject)?.Get<MeshRenderer>() is not { Mesh: { } tile } original)
            return;

        var turned = Matrix4x4.CreateScale(original.Object.LocalScale) * Matrix4x4.CreateRotationY(-MathF.PI / 4);
        m_mesh?.Destroy();
        Renderer.Mesh = m_mesh = Mesh.Combine(Enumerable.Range(0, count / 2)
            .Select(i => (tile, turned * Matrix4x4.CreateTranslation(pos[2 * i], 0.01f, pos[(2 * i) + 1]))));
        Object.SetActive(true);
    }, Object);

    /// <summary>A fade the other way is interrupted; one the same way goes on.</summary>
    public void Fade(bool fadeIn)
    {
        var wanted = fadeIn ? STATE.FADE_IN : STATE.FADE_OUT;
        if (m_state != wanted)
            (m_state, m_fade_time) = (wanted, 0);
    }

    public void SetColor(Color color)
    {
        m_color = color;
        Renderer.Properties.SetColor(s_color, color);
    }

    protected override void OnUpdate()
    {
        if (m_state == STATE.NORMAL)
            return;

        var isIn = m_state == STATE.FADE_IN;
        var done = m_fade_time / (isIn ? FadeInSeconds : FadeOutSeconds);
        m_fade_time += Time.Delta;
        SetColor((m_color ?? Renderer.SharedMaterial.Color) with { A = Math.Clamp(isIn ? done : 1 - done, 0, 1) });
        if (done <= 1)
            return;

        m_state = STATE.NORMAL;
        if (!isIn)
            CoreUtils.assetService.Destroy(Object);
    }

    protected override void OnDestroy() => m_mesh?.Destroy();
}
