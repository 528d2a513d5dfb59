namespace Engine.UI;

/// <summary>Keeps the <see cref="LayoutCheck"/> away from an object and all below it: <c>LayoutExemption.reason="…"</c>.</summary>
public sealed class LayoutExemption : Component
{
    /// <summary>Why what looks like a fault is meant. Without one nothing is exempt.</summary>
    public string Reason { get; set; } = "";
}
