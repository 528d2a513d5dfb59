namespace Client;

/// <summary>What the clouds of one height are like. Each draws its values from these ranges.</summary>
[Serializable]
public sealed class CloudSet
{
    public string[] names = [];
    public int maxCount = 10;

    /// <summary>Size and speed grow with the zoom, from this at the first band's beginning.</summary>
    public float scaleRateBase = 1;

    public FloatRange speed = new(0.5f, 1), startScale = new(0.5f, 2), transparency = new(0.2f, 0.3f);

    /// <summary>In seconds.</summary>
    public FloatRange growTime = new(0.8f, 1), lifeTime = new(1, 3);

    /// <summary>As a share of the camera's distance.</summary>
    public FloatRange height = new(0.3f, 0.4f);
}
