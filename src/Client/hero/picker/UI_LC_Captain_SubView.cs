namespace Client;

/// <summary>A row of one or two heroes.</summary>
public partial class UI_LC_Captain_SubView
{
    /// <summary>The head that <see cref="SelecteHero"/> marked last, if it is in this row.</summary>
    public UI_Item_CaptainHead_SubView? m_selectCaptainHead;

    private UI_Item_CaptainHead_SubView[] Heads => field ??= [m_UI_Item_CaptainHead1, m_UI_Item_CaptainHead2];

    public void SetHero(IReadOnlyList<HeroProxy.Hero> heroes) => Heads.Fill(heroes.Count, (head, i) => head.SetHero(heroes[i]));

    public void SelecteHero(HeroProxy.Hero? hero)
    {
        m_selectCaptainHead = null;
        foreach (var head in Heads)
        {
            // A hidden head still has the hero of an earlier row.
            if (head.Selected(head.gameObject.Active ? hero : null))
                m_selectCaptainHead = head;
        }
    }

    public void AddClickEvent(Action<HeroProxy.Hero> call) => AddClickEvent((hero, _) => call(hero));

    public void AddClickEvent(Action<HeroProxy.Hero, UI_Item_CaptainHead_SubView> call)
    {
        foreach (var head in Heads)
            head.AddClickEvent(call);
    }
}
