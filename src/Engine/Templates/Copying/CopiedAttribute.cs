namespace Engine;

/// <summary>Marks a field that is not public as part of what a copy of its object takes over.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CopiedAttribute : Attribute;

/// <summary>Marks a member, or every member of a type, as run-time state: in a copy it keeps what the constructor gave it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class NotCopiedAttribute : Attribute;
