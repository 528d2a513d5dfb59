/*
 * Supplies the component and data types on which the template and copy tests try out setting and
 * copying. Templates fill the members by name, and OnCreate writes to Hooks what was already set
 * when it ran, so a test can check the order of creation as well as the values.
 */
namespace Engine.Tests;

[Flags]
public enum GadgetSides
{
    None = 0,
    UpperSide = 1,
    LowerSide = 2,
}

/// <summary>A component with a member of every kind that templates set and copies take over.</summary>
public class Gadget : Component
{
    public int count;
    public string? label;
    public GadgetSides sides;
    public Color tint;
    public Vector3 offset;
    public Rect area;
    public Curve? curve;
    public Sprite? icon;
    public SceneObject? target;
    public Gadget? partner;
    public float[] steps = [];
    public List<Vector2> points = [];
    public List<GadgetPart> parts = [];
    public Dictionary<int, string> names = [];
    public GadgetSettings? settings;
    public Action? listener;
    public Timer? timer;

    [NotCopied]
    public int uses;

    private float m_delay = 2;
    private string _word = "";

    public float Delay => m_delay;

    /// <summary>
    /// WordLength changes only through this setter, so it shows whether a value came in by the
    /// property or went straight to the field. A null word throws.
    /// </summary>
    public string Word
    {
        get => _word;
        set => (_word, WordLength) = (value, value.Length);
    }

    public int WordLength { get; private set; }

    public GadgetPart Main { get; } = new();

    public List<string> Hooks { get; } = [];

    public void Wait(float delay) => m_delay = delay;

    /// <summary>
    /// Without a parent or partner the text has a gap in that place, as in "created in  with 0".
    /// </summary>
    protected override void OnCreate() => Hooks.Add($"created in {Object.Parent?.Name} with {count}, partner {partner?.count}");
}

public sealed class FancyGadget : Gadget;

public class GadgetPart
{
    public int weight;
    public SceneObject? place;
}

public sealed class HeavyGadgetPart : GadgetPart;

public sealed class GadgetSettings : DataAsset
{
    public List<string> m_words = [];
    public List<GadgetPart> parts = [];
}
