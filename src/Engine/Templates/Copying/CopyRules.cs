namespace Engine;

/// <summary>What a copy does with a value.</summary>
internal enum CopyRule
{
    Skip,
    Assign,
    Clone,
}

/// <summary>Decides by its type what a copy does with a value.</summary>
internal static class CopyRules
{
    private static readonly Dictionary<Type, CopyRule> s_rules = [];

    public static CopyRule Of(Type type)
    {
        if (s_rules.TryGetValue(type, out var rule))
            return rule;

        // A struct can reach itself through a list.
        s_rules[type] = CopyRule.Clone;
        return s_rules[type] = Decide(type);
    }

    /// <summary>A class or list that a template fills is a record: each copy gets its own.</summary>
    public static void AddRecord(Type type)
    {
        if (type.IsClass && Of(type) == CopyRule.Skip && (type.IsArray || TemplateTypes.CanMake(type)))
            s_rules[type] = CopyRule.Clone;
    }

    private static CopyRule Decide(Type type)
    {
        if (type.IsPointer || type.IsAssignableTo(typeof(Delegate)) || type.IsDefined(typeof(NotCopiedAttribute), true))
            return CopyRule.Skip;
        if (type.IsPrimitive || type.IsEnum || type == typeof(string))
            return CopyRule.Assign;
        if (type == typeof(SceneObject) || type == typeof(PropertyBlock) || type.IsAssignableTo(typeof(Component)))
            return CopyRule.Clone;
        if (AssetKinds.IsAsset(type) || type.IsAssignableTo(typeof(GpuResource)) || (type.IsClass && TextValues.HasParse(type)))
            return CopyRule.Assign;
        if (type.IsValueType)
            return Member.Fields(type).Any(field => Of(field.FieldType) == CopyRule.Clone) ? CopyRule.Clone : CopyRule.Assign;
        if (Collections.ItemType(type) is { } item)
            return Of(item) == CopyRule.Skip ? CopyRule.Skip : CopyRule.Clone;
        if (Collections.EntryTypes(type) is var (key, value))
            return Of(key) == CopyRule.Skip || Of(value) == CopyRule.Skip ? CopyRule.Skip : CopyRule.Clone;

        var isFrameworks = type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true;
        return !isFrameworks && type.IsDefined(typeof(SerializableAttribute), false) ? CopyRule.Clone : CopyRule.Skip;
    }
}
