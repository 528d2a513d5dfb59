namespace Client;

/// <summary>How the next hero of a showcase comes.</summary>
public enum HeroSkeletonShowType
{
    Normal,
    Left,
    Right,
}
