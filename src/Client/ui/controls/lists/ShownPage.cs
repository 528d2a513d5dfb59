namespace Client;

/// <summary>Tells of a window's page whether the player sees it already: what is filled anew then stays in view.</summary>
internal sealed class ShownPage : Component
{
    [NotCopied]
    public bool IsSeen { get; set; }

    /// <summary>A page whose window is hidden for another comes back with it.</summary>
    protected override void OnDisable() => IsSeen &= Object.Active;
}
