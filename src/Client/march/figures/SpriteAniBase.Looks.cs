using System.Collections;

namespace Client;

// A figure's colour, its place among the sprites, and its fades.
public partial class SpriteAniBase
{
    /// <summary>The order with which a figure keeps the sorting that it has.</summary>
    public const int KeepSorting = -1000;

    /// <summary>Of a whole fade.</summary>
    public const double FadeSeconds = 1 / FadeSpeed;

    private const float FadeSpeed = 1.5f;

    public bool m_enable_fade = true;

    private Routine? m_fade;

    public enum ENUM_FADE_STATE
    {
        NONE,
        FADE_IN,
        FADE_OUT,
    }

    public ENUM_FADE_STATE FadeState { get; private set; }

    protected bool IsCitizen { get; private set; }

    /// <summary>Figures of one mask and colour should get one order: then they are drawn at once.</summary>
    public virtual void UpdateUnitColor(Color color, int layerOrder)
    {
        if (m_config?.m_mask != null)
            m_sprite_render.ShareProperties(m_config.ValuesFor(color));
        else
            Log.Error($"{Object.Name} UpdateUnitColor: mask is null");
        if (layerOrder > KeepSorting)
            SetSpriteSortingLayers("WorldArmySprite", layerOrder);
    }

    public void SetSpriteSortingLayers(string layer, int order) =>
        (m_sprite_render.SortingLayer, m_sprite_render.SortingOrder) = (layer, order);

    /// <summary>Appears; at once on a crowded screen. A figure of the city takes its colour here.</summary>
    public void FadeIn(bool isCitizen = false, Color color = default)
    {
        IsCitizen = isCitizen;
        if (isCitizen)
            UpdateUnitColor(color, KeepSorting);
        if (Fade(ENUM_FADE_STATE.FADE_IN, from: 0))
            return;

        EndFade();
        Appear();
    }

    /// <summary>False if it does not fade, and so can be taken away at once.</summary>
    public bool Fadeout() => Fade(ENUM_FADE_STATE.FADE_OUT, from: 1);

    protected virtual void SetAlpha(float alpha)
    {
        m_sprite_render.Color = m_sprite_render.Color.WithAlpha(alpha);
        m_shadow_sprite_render?.Color = m_shadow_sprite_render.Color.WithAlpha(alpha);
    }

    /// <summary>A fade that is running turns round where it is.</summary>
    private bool Fade(ENUM_FADE_STATE direction, float from)
    {
        if (IsCrowded || !m_enable_fade || !IsRunning)
            return false;

        var isFading = FadeState != ENUM_FADE_STATE.NONE;
        FadeState = direction;
        if (isFading)
            return true;

        if (m_config?.m_fade_out_mat is { } material)
            m_sprite_render.SharedMaterial = material;
        SetAlpha(from);
        m_fade = StartRoutine(Fading());
        return true;
    }

    private IEnumerator Fading()
    {
        while (FadeState != ENUM_FADE_STATE.NONE)
        {
            yield return null;
            var goal = FadeState == ENUM_FADE_STATE.FADE_IN ? 1 : 0;
            SetAlpha(Math.Clamp(m_sprite_render.Color.A + ((goal == 1 ? FadeSpeed : -FadeSpeed) * Time.Delta), 0, 1));
            if (m_sprite_render.Color.A != goal)
                continue;

            FadeState = ENUM_FADE_STATE.NONE;
            if (goal == 1)
                Appear();
        }
    }

    /// <summary>One that is cut short does not stay half seen.</summary>
    private void EndFade()
    {
        m_fade?.Stop();
        if (FadeState == ENUM_FADE_STATE.FADE_IN)
            Appear();
        else if (FadeState == ENUM_FADE_STATE.FADE_OUT)
            SetAlpha(0);
        FadeState = ENUM_FADE_STATE.NONE;
    }

    private void Appear()
    {
        SetAlpha(1);
        WearOwnMaterial();
    }

    private void WearOwnMaterial()
    {
        if (((IsCitizen ? m_config?.m_citizen_mat : null) ?? m_config?.m_normal_mat) is { } material)
            m_sprite_render.SharedMaterial = material;
    }
}
