namespace Client;

/// <summary>The colours of the ring on the target of an order.</summary>
public enum MapSelectEffectType
{
    None,
    Green,
    Blue,
    Red,
}
