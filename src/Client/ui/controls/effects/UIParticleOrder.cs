namespace Client;

/// <summary>Has the active particle emitters below it drawn just above their canvas.</summary>
public class UIParticleOrder : Component
{
    protected override void OnStart() => CanvasOrder.Lift<ParticleEmitter>(Object, includeInactive: false);
}
