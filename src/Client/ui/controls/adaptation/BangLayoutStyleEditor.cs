namespace Client;

/// <summary>Describes a notch style for tools: its label and the component that it works on.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BangLayoutStyleEditor(Type compmentType, string name) : Attribute
{
    public Type CompmentType { get; } = compmentType;

    public string Name { get; } = name;
}
