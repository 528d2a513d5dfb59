/*
 * Checks which shared recipes NamedRecipes finds for a maker, using files in a scratch checkout
 * that is removed after the test.
 */
namespace Content.Tests;

public sealed class NamedRecipesTests : IDisposable
{
    private readonly ScratchCheckout _checkout = new();

    public void Dispose() => _checkout.Dispose();

    [Fact]
    public void A_maker_depends_on_the_shared_recipes_that_it_names_and_on_what_these_name()
    {
        _checkout.Write("shared/farming.txt", """
            [buildings]
            mill type=2 // with sails
              tower 0 0

            barn type=3
              tower 1 1
            """);
        _checkout.Write("shared/war.txt", "tower\n  box 1\n");
        _checkout.Write("valley.txt", "valley\n  mill 4 4 scale=2");

        // The valley names the mill, and the mill's body names the tower in another file. The barn
        // is named by neither and stays out, and the comment after the mill is dropped.
        Assert.Equal(["mill type=2\n  tower 0 0\n", "tower\n  box 1\n"], NamedRecipes.Of(new Painter(), _checkout.Workspace));
    }

    private sealed class Painter : IMaker
    {
        public string Name => "painter";

        public IEnumerable<string> Inputs => ["valley.txt", NamedRecipes.In("shared")];

        public void Make(Workspace workspace, string output)
        {
        }
    }
}
