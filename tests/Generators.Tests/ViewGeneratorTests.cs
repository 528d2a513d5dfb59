/*
 * Feeds faulty templates to ViewGenerator in memory and checks two things: that exactly one error
 * names the right file and line, and that sound code is still generated. Generate runs the
 * generator over the given files together with the kinds in Kinds and the classes in Classes, and
 * AssertError examines the diagnostics of that run. Nothing is read from disk, and the generated
 * code is only searched as text.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;

namespace Generators.Tests;

/// <summary>What the generator makes of sound templates is compiled and run by the engine's tests; these are its errors.</summary>
public sealed class ViewGeneratorTests
{
    /// <summary>
    /// The string is not interpolated, so the words in braces reach the generator as they stand. It
    /// fills them in: the child line becomes Find&lt;Image&gt;("icon") for an image named "icon".
    /// </summary>
    private const string Kinds = """
        namespace = Game
        using = Engine
        root = Get<{type}>()
        child = Find<{type}>({path})

        == window : View
        {bindings}
        """;

    /// <summary>
    /// The few types that the templates refer to. Tool is deliberately no Component, which is what
    /// the case with bind='Tool' needs.
    /// </summary>
    private const string Classes =
        "namespace Engine; class Component; class RectTransform : Component; class Image : Component; class Tool;";

    [Theory]
    [InlineData("<plaet name='a'/>", "<plaet> is no style, template or component.")]
    [InlineData("<rect name='a' style='gold'/>", "There is no style \"gold\".")]
    [InlineData("<rect name='a' bind='Tool'/>", "Tool is no component or sub-view.")]
    [InlineData("<rect name='a b' bind='Image'/>", "\"m_a b_Image\" cannot be a field's name")]
    [InlineData("<rect name='a' bind='Image' repeat='2'/>", "m_a_Image is already the field of \"a\"")]
    [InlineData("<rect name='a' repeat='many'/>", "\"many\" is no count or range.")]
    [InlineData("<at path='nowhere'/>", "\"Shop\" has no child \"nowhere\".")]
    [InlineData("<Shop name='a'/>", "<Shop> contains or extends itself.")]
    public void A_faulty_child_is_reported_at_its_line_and_the_class_is_still_made(string child, string problem)
    {
        var result = Generate(("Shop.xml", $"<rect view='window'>\n<rect name='sound'/>\n{child}\n</rect>"));

        AssertError(result, "Shop.xml", 3, problem);
        // One generated tree with the class shows that the fault costs the child and not the view.
        Assert.Contains("class ShopView", Assert.Single(result.GeneratedTrees).ToString());
    }

    [Theory]
    [InlineData("Mail.xml", "\n<rect view='window A B'/>", "is not of the form")]
    [InlineData("Mail.xml", "\n<rect view='row'/>", "ViewKinds.txt has no kind \"row\".")]
    [InlineData("Mail.xml", "\n<rect view='window ArmyView'/>", "The view ArmyView is already listed by \"Army\".")]
    [InlineData("Mail.xml", "<rect>\n</rectangle>", "rectangle")]
    [InlineData("more.templates.xml", "<templates>\n<rect name='Army'/></templates>", "\"Army\" is already defined at")]
    public void A_faulty_file_is_reported_at_its_line_and_spares_the_others(string file, string text, string problem)
    {
        var result = Generate(("Army.xml", "<rect view='window'><rect name='icon' bind='Image'/></rect>"), (file, text));

        AssertError(result, file, 2, problem);
        // The only tree is that of the sound Army.xml; the faulty file yields none.
        Assert.Contains("m_icon_Image = Find<Image>(\"icon\");", Assert.Single(result.GeneratedTrees).ToString());
    }

    private static void AssertError(GeneratorDriverRunResult result, string file, int line, string problem)
    {
        // A single diagnostic is demanded, so a fault that leads to further errors also fails the
        // test.
        var error = Assert.Single(result.Diagnostics);
        var place = error.Location.GetLineSpan();
        // Roslyn counts lines from 0 and the tests from 1.
        Assert.Equal(("VIEW001", file, line), (error.Id, Path.GetFileName(place.Path), place.StartLinePosition.Line + 1));
        Assert.Contains(problem, error.GetMessage(System.Globalization.CultureInfo.InvariantCulture));
    }

    private static GeneratorDriverRunResult Generate(params (string Name, string Text)[] files)
    {
        // Every run needs the kinds, so they are added here and not by each test.
        var texts = files.Append((Name: "ViewKinds.txt", Text: Kinds)).Select(file => new MemoryText(file.Name, file.Text));
        // The compilation has no references and would not build. That does no harm, because the
        // run result holds only the generator's own diagnostics.
        return CSharpGeneratorDriver.Create([new ViewGenerator().AsSourceGenerator()], texts)
            .RunGenerators(CSharpCompilation.Create("Game", [CSharpSyntaxTree.ParseText(Classes)]))
            .GetRunResult();
    }

    /// <summary>
    /// Gives the generator a text under a bare file name, as if it were an additional file of the
    /// project.
    /// </summary>
    private sealed class MemoryText(string path, string text) : AdditionalText
    {
        public override string Path => path;

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
