namespace Client;

/// <summary>Chance that is always the same for a place, so that its fields are too whenever they come into view.</summary>
internal static class Luck
{
    public static Random Of(Vector2 place) => new(((int)(place.X * 64) * 73_856_093) ^ ((int)(place.Y * 64) * 19_349_663));

    public static float Between(this Random luck, float least, float most) => float.Lerp(least, most, luck.NextSingle());

    public static bool Has(this Random luck, float share) => luck.NextSingle() < share;
}
