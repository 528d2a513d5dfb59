namespace Tables;

/// <summary>Marks a record class whose table is written keyed by its first two columns, because the first alone repeats.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TwoKeysAttribute : Attribute;
