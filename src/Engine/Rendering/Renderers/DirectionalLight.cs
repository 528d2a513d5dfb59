namespace Engine;

/// <summary>Shines along its object's forward direction on everything with a lit material. It casts no shadows.</summary>
public sealed class DirectionalLight : Component
{
    public Color Color { get; set; } = Color.White;

    public float Intensity { get; set; } = 1;

    protected override void OnRunningChanged()
    {
        Lighting.Lights.Remove(this);
        if (IsRunning)
            Lighting.Lights.Add(this);
    }
}
