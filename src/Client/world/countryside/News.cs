namespace Client;

/// <summary>Something on the map that the land around it follows.</summary>
internal sealed record News(Landmark Landmark, News.Kind What)
{
    public enum Kind
    {
        /// <summary>It has been built, or the fog over it has opened.</summary>
        Appears,

        /// <summary>It no longer stands there, and its fields and tracks grow over.</summary>
        Leaves,

        /// <summary>Fog has closed over it, and nothing may tell of it.</summary>
        IsHidden,
    }
}
