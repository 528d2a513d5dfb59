namespace Client;

/// <summary>Advances all flights of rewards, once a frame.</summary>
public class ItemFlyAniManager : Module
{
    public List<ItemFlyAniGroup> RssAniGroups { get; } = [];

    /// <summary>A group that is running already is not added again: it would move twice as fast.</summary>
    public void AddAnimaitonGroup(ItemFlyAniGroup group)
    {
        if (!RssAniGroups.Contains(group))
            RssAniGroups.Add(group);
    }

    public void RemoveAnimationGroup(ItemFlyAniGroup group) => RssAniGroups.Remove(group);

    /// <summary>Ends all flights without their callbacks.</summary>
    public void ClearData()
    {
        RssAniGroups.ForEach(group => group.ClearData());
        RssAniGroups.Clear();
    }

    public override void Update()
    {
        base.Update();

        // Callbacks start and end flights.
        using var lease = PooledList.Rent(out List<ItemFlyAniGroup> groups);
        groups.AddRange(RssAniGroups);
        for (var i = groups.Count - 1; i >= 0; i--)
        {
            if (RssAniGroups.Contains(groups[i]))
                groups[i].Update(Time.Delta);
        }
    }
}
