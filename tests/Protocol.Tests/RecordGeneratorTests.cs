/*
 * Feeds small faulty schemas to RecordGenerator through a Roslyn driver and checks the one error
 * each must give: its line and part of its message. SchemaFile hands the text over from memory.
 */
using Generators.Sproto;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;

namespace Protocol.Tests;

public class RecordGeneratorTests
{
    [Theory]
    [InlineData(".A {|x : integer|}", 1, "neither")]
    [InlineData(".A {|x 0 : B|}", 1, "no record B")]
    [InlineData(".A {|.B {}|}|.C {|x 0 : B|}", 4, "no record B")]
    [InlineData(".A {|x 1 : integer|y 1 : integer|}", 2, "a tag above")]
    [InlineData(".A {|name 0 : string|all 1 : *A(name)|}", 2, "integer field name")]
    [InlineData(".A {}|.A {}", 1, "name or the tag of A")]
    [InlineData("P 1 {|request {}|}|Q 1 {|request {}|}", 3, "name or the tag of P")]
    [InlineData("P 1 {|x 0 : integer|}", 1, "outside a record")]
    [InlineData("P 1 {|response {}|}", 0, "no request")]
    [InlineData("request {}", 0, "cannot be declared here")]
    [InlineData("# comment|.A {", 1, "never closed")]
    [InlineData("}", 0, "closes nothing")]
    public void AFaultInTheSchemaIsABuildErrorAtItsLine(string lines, int line, string message)
    {
        var driver = CSharpGeneratorDriver.Create([new RecordGenerator().AsSourceGenerator()], [new SchemaFile(lines.Replace('|', '\n'))]);
        // The compilation is empty, so the diagnostics are the generator's own, and a second one
        // caused by the same fault would fail here.
        var error = Assert.Single(driver.RunGenerators(CSharpCompilation.Create("test")).GetRunResult().Diagnostics);
        Assert.Equal((DiagnosticSeverity.Error, line), (error.Severity, error.Location.GetLineSpan().StartLinePosition.Line));
        Assert.Contains(message, error.GetMessage());
    }

    private sealed class SchemaFile(string text) : AdditionalText
    {
        public override string Path => "test.sproto";

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
