namespace Client;

/// <summary>A figure that shoots: its missile leaves at one frame of its attack.</summary>
public sealed class SpriteAniArchery : SpriteAniBase
{
    /// <summary>Only as that frame comes, not again as it goes.</summary>
    public bool m_particle_trigger_on_frame;
    public bool m_citizenShowParticle;

    public override void UpdateAnimation()
    {
        var before = CurFrame;
        base.UpdateAnimation();
        if (!HasStruck(before) || IsCrowded || (IsCitizen && !m_citizenShowParticle))
            return;

        if ((!m_particle_trigger_on_frame || CurFrame == m_attach_particle_trigger_frame) && Dice.Value <= m_attach_particle_trigger)
            PlayAttackParticle();
    }
}
