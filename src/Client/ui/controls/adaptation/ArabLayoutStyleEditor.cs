using Engine.UI;

namespace Client;

/// <summary>Describes a mirroring style for tools: its label and the components that it works on.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ArabLayoutStyleEditor(string name, params Type[] compmentTypes) : Attribute
{
    public ArabLayoutStyleEditor(Type compmentType, string name) : this(name, compmentType)
    {
    }

    public string Name { get; } = name;

    public Type[] CompmentTypes { get; } = compmentTypes;

    public bool HasCompament(RectTransform rect) => CompmentTypes.Any(type => rect.Object.Get(type) != null);
}
