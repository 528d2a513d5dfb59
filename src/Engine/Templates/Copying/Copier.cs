/*
 * Copies an object tree in two steps: CopyStructure creates the objects and components and records
 * each with its twin, then a CopyPlan for each component copies the values and passes them through
 * Clone. Since the twins are complete before the first value is copied, a reference to anything in
 * the tree, even a later sibling, leads to its copy. Clone also records the lists, maps and
 * records it makes, so shared ones stay shared.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Makes one deep copy of an object tree. It knows the twin of everything inside, so references end up in the copy.</summary>
internal sealed class Copier
{
    /// <summary>
    /// One spare copier for each thread. It is taken out while in use, so a copy started during
    /// another gets its own tables; after an exception it is not put back, and the next call makes
    /// a new one.
    /// </summary>
    [ThreadStatic]
    private static Copier? s_idle;

    private readonly Dictionary<object, object> _twins = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component Source, Component Target)> _components = [];

    public static SceneObject CopyDormant(SceneObject original, string name)
    {
        var copier = s_idle ?? new Copier();
        s_idle = null;

        var copy = SceneObject.CreateDormant(name);
        copier.CopyStructure(original, copy);
        foreach (var (source, target) in copier._components)
            CopyPlan.For(source.GetType()).Copy(source, target, copier);

        // Emptied before reuse, or the spare would keep both trees alive and hand out old twins.
        copier._twins.Clear();
        copier._components.Clear();
        s_idle = copier;
        return copy;
    }

    public object? Clone(object? value)
    {
        if (value == null)
            return null;
        if (_twins.TryGetValue(value, out var twin))
            return twin;
        // Engine objects that reach this line have no twin, so they lie outside the tree and are
        // shared with the original.
        if (value is EngineObject || CopyRules.Of(value.GetType()) != CopyRule.Clone)
            return value;

        return value switch
        {
            IList list when Collections.ItemType(list.GetType()) is { } item => CloneList(list, item),
            IDictionary map when Collections.EntryTypes(map.GetType()) != null => CloneMap(map),
            PropertyBlock block => CloneBlock(block),
            ValueType => CloneStruct(value),
            _ => CloneRecord(value),
        };
    }

    private static PropertyBlock CloneBlock(PropertyBlock source)
    {
        var block = new PropertyBlock();
        block.Merge(source);
        return block;
    }

    private void CopyStructure(SceneObject source, SceneObject target)
    {
        _twins.Add(source, target);
        target.TakeOwnValues(source);
        foreach (var component in source.Components)
        {
            var twin = target.Add((Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!);
            _twins.Add(component, twin);
            _components.Add((component, twin));
        }

        foreach (var child in source.ChildSpan)
            CopyStructure(child, new SceneObject(child.Name, target));
    }

    private IList CloneList(IList source, Type item)
    {
        var list = source is Array array ? (IList)array.Clone() : (IList)Activator.CreateInstance(source.GetType())!;
        // Recorded before the items are cloned, so that a list that contains itself finds its twin
        // and does not recurse forever.
        _twins.Add(source, list);
        if (source is not Array)
        {
            foreach (var value in source)
                list.Add(Clone(value));
        }
        else if (CopyRules.Of(item) == CopyRule.Clone)
        {
            // The array's own clone already holds the items; only those whose rule asks for it are
            // replaced by copies.
            for (var i = 0; i < list.Count; i++)
                list[i] = Clone(list[i]);
        }

        return list;
    }

    private IDictionary CloneMap(IDictionary source)
    {
        var map = (IDictionary)Activator.CreateInstance(source.GetType())!;
        _twins.Add(source, map);
        foreach (DictionaryEntry entry in source)
            map.Add(Clone(entry.Key)!, Clone(entry.Value));

        return map;
    }

    private object CloneStruct(object source)
    {
        // A new box is needed because SetValue writes into the box it gets, which would otherwise
        // be the source's.
        var box = RuntimeHelpers.GetObjectValue(source);
        foreach (var field in Member.Fields(source.GetType()))
            field.SetValue(box, Clone(field.GetValue(source)));

        return box;
    }

    private object CloneRecord(object source)
    {
        var type = source.GetType();
        // A type that cannot be constructed starts with zeroed fields and no constructor run, so
        // it has only what its plan copies.
        var record = TemplateTypes.CanMake(type)
            ? Activator.CreateInstance(type, nonPublic: true)!
            : RuntimeHelpers.GetUninitializedObject(type);
        _twins.Add(source, record);
        CopyPlan.For(type).Copy(source, record, this);
        return record;
    }
}
