/*
 * Keeps at most one buff effect per object. CreateBuffGo drops the old one, notes the wanted buff
 * and starts a load; the callback shows the effect only if that buff is still wanted, and
 * ClearBuff withdraws both the shown effect and the wish.
 */
namespace Client;

/// <inheritdoc cref="IBattleBuffHandler"/>
public sealed class BattleBuffHandler : IBattleBuffHandler
{
    /// <summary>By handles: an effect that has run out is back in its pool, and may be another object's by now.</summary>
    private readonly Dictionary<long, Handle> m_shown = [];

    private readonly Dictionary<long, int> m_loading = [];

    public void Init() => Clear();

    public void Clear()
    {
        m_loading.Clear();
        // ClearBuff removes entries during this enumeration, which Dictionary permits for Remove
        // but not for adding.
        foreach (var id in m_shown.Keys)
            ClearBuff(id);
    }

    public void CreateBuffGo(long id, int buffId, SceneObject parent)
    {
        ClearBuff(id);
        if (Data.Find<SkillStatusDefine>(buffId) is not { showEffect: not "" } status)
            return;

        m_loading[id] = buffId;
        FigureEffects.Attach(status.showEffect, parent, effect =>
        {
            // If buff 7 is asked for twice, the first effect to arrive is kept and clears the
            // entry; the second then reads 0 and is destroyed.
            if (m_loading.GetValueOrDefault(id) != buffId)
            {
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            (effect.LocalAngles, effect.LocalScale, m_shown[id]) = (Vector3.Zero, Vector3.One, new Handle(effect));
            m_loading.Remove(id);
        });
    }

    public void ClearBuff(long id)
    {
        m_loading.Remove(id);
        if (m_shown.Remove(id, out var effect))
            CoreUtils.assetService?.Destroy(effect.As<SceneObject>());
    }
}
