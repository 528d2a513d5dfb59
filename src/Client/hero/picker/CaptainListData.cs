namespace Client;

/// <summary>What a window asks of the hero picker.</summary>
public sealed class CaptainListData
{
    public string title = "";

    /// <summary>Holds the post now: it stands first, and picking it does nothing.</summary>
    public HeroProxy.Hero? selectHero;

    /// <summary>Is left out.</summary>
    public HeroProxy.Hero? ignoreHero;

    public HeroProxy.SortType type;

    /// <summary>Leaves out those who are away with a march.</summary>
    public bool ignoreOut;

    /// <summary>Gives the heroes in an order, for a window that offers others than all of the player's.</summary>
    public Func<HeroProxy.SortType, List<HeroProxy.Hero>>? offer;

    public Action<HeroProxy.Hero>? CloseCallback;
}
