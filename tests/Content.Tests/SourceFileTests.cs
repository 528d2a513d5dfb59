/*
 * Feeds broken JSON to SourceFile.VerifyJson and checks that the message names the line to edit
 * and the problem, without the parser's own position text.
 */
namespace Content.Tests;

public sealed class SourceFileTests : IDisposable
{
    private readonly ScratchCheckout _checkout = new();

    public void Dispose() => _checkout.Dispose();

    [Theory]
    [InlineData("{\n  \"a\": \"Ä\"\n\n  \"b\": 2\n}", "(2)", "comma")]
    [InlineData("{\n  \"a\": \"Ä\" \"b\": 2\n}", "(2)", "comma")]
    [InlineData("{\n  \"a\": tru\n}", "(2)", "tru")]
    [InlineData(" \n", "(1)", "empty")]
    public void A_mistake_in_a_list_is_told_in_the_line_that_has_to_change(string json, string place, string problem)
    {
        _checkout.Write("assets/list.json", json);

        var fault = Assert.Throws<ContentException>(() => SourceFile.VerifyJson(Path.Combine(_checkout.Workspace.Root, "assets/list.json"))).Message;

        Assert.Contains("list.json" + place, fault);
        Assert.Contains(problem, fault);
        Assert.DoesNotContain("LineNumber", fault);
    }
}
