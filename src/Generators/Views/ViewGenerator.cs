/*
 * Generates a project's view classes from its templates, in passes that depend on each other: the
 * kinds file gives the namespaces, the files fill the catalog, the templates declare their views,
 * and only then is each view's field list worked out and its class written. The steps run inside
 * Reporting, which turns a TemplateException into a build error and returns, so one faulty
 * template need not stop the rest.
 */
using System.Collections.Immutable;
using Engine;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>Makes the view classes that the templates of a project list. It runs in projects that have a ViewKinds.txt.</summary>
[Generator]
public sealed class ViewGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor s_fault =
        new("VIEW001", "Faulty template", "{0}", "Views", DiagnosticSeverity.Error, true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var inputs = context.AdditionalTextsProvider.Collect().Combine(context.CompilationProvider);
        context.RegisterSourceOutput(inputs, (output, input) => Generate(output, input.Left, input.Right));
    }

    private static void Generate(SourceProductionContext output, ImmutableArray<AdditionalText> files, Compilation compilation)
    {
        if (files.FirstOrDefault(file => Path.GetFileName(file.Path) == ViewKinds.FileName) is not { } kindsFile)
            return;

        // This outer call catches faults of the kinds file, such as a missing namespace setting;
        // they end the whole generation.
        Reporting(output, () =>
        {
            var kinds = new ViewKinds(Text(kindsFile), kindsFile.Path);
            var catalog = new ViewCatalog(new KnownTypes(compilation, kinds.Namespaces));
            // Sorting by path keeps the result, and which of two clashing views is blamed,
            // independent of the order in which the build lists the files.
            foreach (var file in files.OrderBy(file => file.Path, StringComparer.Ordinal))
                Reporting(output, () => catalog.Read(Path.GetFullPath(file.Path), Text(file)));
            // This enumerates the live template dictionary, so DeclareViews must not add
            // templates.
            foreach (var template in catalog.TemplateNames)
                Reporting(output, () => catalog.DeclareViews(template));

            var writer = new ViewWriter(kinds, catalog);
            foreach (var view in catalog.Views.Values)
            {
                // A faulty template still gets its class, so that its one error is not buried under those of the class's users.
                List<ViewField> fields = [];
                Reporting(output, () => fields = ViewFields.Of(view, catalog));
                Reporting(output, () => output.AddSource($"{view.Class}.g.cs", writer.Write(view, fields)));
            }
        });
    }

    private static string Text(AdditionalText file) => file.GetText()?.ToString() ?? "";

    private static void Reporting(SourceProductionContext output, Action step)
    {
        try
        {
            step();
        }
        catch (TemplateException error)
        {
            // Template lines count from 1, LinePosition from 0.
            var place = new LinePosition(error.Line - 1, 0);
            output.ReportDiagnostic(Diagnostic.Create(s_fault, Location.Create(error.File, default, new(place, place)), error.Problem));
        }
    }
}
