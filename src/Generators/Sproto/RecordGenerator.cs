/*
 * Compiles a project's .sproto files into C# source during the build. All files are parsed into
 * one root declaration before anything is emitted; then each file that declared something gets a
 * source of its own, and the whole schema gets one table. The first schema fault ends the pass and
 * becomes a build error at its place.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators.Sproto;

/// <summary>Turns a project's .sproto files into the classes of the namespace SprotoType.</summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor s_fault =
        new("SPROTO001", "Fault in the record schema", "{0}", "Schema", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider.Where(file => Path.GetExtension(file.Path) == ".sproto");
        context.RegisterSourceOutput(files.Collect(), Generate);
    }

    private static void Generate(SourceProductionContext context, ImmutableArray<AdditionalText> files)
    {
        try
        {
            // The root has no parent, by which the parser knows the top level; its name starts
            // each full name, as in global::SprotoType.@Item.
            var schema = new Declaration(default, "global::SprotoType", null);
            foreach (var file in files)
                SchemaParser.Read(schema, file.Path, file.GetText(context.CancellationToken)?.ToString() ?? "");
            foreach (var file in schema.Children.GroupBy(declaration => declaration.Place.File))
                context.AddSource($"{Path.GetFileName(file.Key)}.g.cs", RecordEmitter.Classes(file));
            context.AddSource("Protocol.g.cs", RecordEmitter.Table(schema));
        }
        catch (SchemaException fault)
        {
            // Both count lines from 0, so the number passes unshifted.
            var line = new LinePosition(fault.Place.Line, 0);
            var location = Location.Create(fault.Place.File, default, new LinePositionSpan(line, line));
            context.ReportDiagnostic(Diagnostic.Create(s_fault, location, fault.Message));
        }
    }
}
