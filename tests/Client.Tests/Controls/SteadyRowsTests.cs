namespace Client.Tests;

public class SteadyRowsTests : ControlTest
{
    /// <summary>A letter is a thing, the digit after it what its button does. In the result a star marks what has gone.</summary>
    [Theory]
    [InlineData("a b c", "c b a", "a b c")]
    [InlineData("a b c", "b c", "a* b c")]
    [InlineData("a b", "n a b", "a b n")]
    [InlineData("a1 b", "b a2", "a1* b")]
    [InlineData("a b c", "n c a", "a b* c n")]
    public void Rows_keep_their_places_until_the_pointer_has_left(string before, string after, string whilePointedAt)
    {
        var (area, shown) = (Widget("list"), "");
        InputFeed.MovePointer(Middle);
        Step(2);
        Show(before);

        Show(after);
        Step(2);
        Assert.Equal(whilePointedAt, shown);

        InputFeed.MovePointer(Vector2.Zero);
        Step(2);
        Assert.Equal(after, shown);

        void Show(string things)
        {
            var rows = area.GetOrAdd<SteadyRows>();
            var arranged = rows.Arrange(things.Split(' '), thing => (thing[0], thing[1..]), () => Show(things), isNew: false);
            shown = string.Join(' ', arranged.Select((thing, index) => thing + (rows.IsGone(index) ? "*" : "")));
        }
    }
}
