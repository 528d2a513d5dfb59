/*
 * Tells whether a class name from a template exists in the compilation and whether it descends
 * from the engine's Component, trying the given namespaces in order.
 */
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Looks classes up by their simple name in the namespaces that the views use.</summary>
internal sealed class KnownTypes(Compilation compilation, IReadOnlyList<string> namespaces)
{
    private readonly Dictionary<string, INamedTypeSymbol?> _found = [];

    public bool Exists(string name) => Find(name) != null;

    public bool IsComponent(string name)
    {
        for (var type = Find(name); type != null; type = type.BaseType)
        {
            if (type is { Name: "Component", ContainingNamespace.Name: "Engine" })
                return true;
        }

        return false;
    }

    private INamedTypeSymbol? Find(string name)
    {
        if (_found.TryGetValue(name, out var known))
            return known;

        var candidates = namespaces.Select(space => compilation.GetTypeByMetadataName($"{space}.{name}"));
        // The first namespace that has the name wins. A miss is kept as null, so it is not
        // searched for again.
        return _found[name] = candidates.FirstOrDefault(type => type != null);
    }
}
