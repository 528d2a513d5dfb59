/*
 * Choosing a hero builds a formation near the test city and enters it in a static table once it is
 * made. The start button sets the formations that are not fighting yet to FIGHT, triggers their
 * skills, and starts a looped timer that triggers them again. The other button sets the formations
 * to IDLE and cancels the timer. Table and timer are static, so they outlast the window, which
 * both buttons close.
 */
using static Client.ENMU_FORMATION_STATE;

namespace Client;

/// <summary>Puts a formation for each chosen hero on the map, and lets all of them fight and repeat their skills.</summary>
public sealed class UI_Win_GameToolViewParticleDebugMediator(SceneObject go) : WindowMediator<UI_Win_GameToolViewParticleDebugView>(go)
{
    private const float Around = 20, Speed = 2, RepeatSeconds = 5;

    /// <summary>By hero; null while it loads.</summary>
    private static readonly OrderedDictionary<int, Troop?> s_formations = [];

    private static Timer? s_skills;

    /// <summary>
    /// Passes over heroes whose entry is still null because their formation is loading, and
    /// formations that no longer exist.
    /// </summary>
    private static IEnumerable<(int Hero, Troop Troop)> Formations =>
        s_formations.Where(pair => pair.Value.Exists()).Select(pair => (pair.Key, pair.Value!));

    public void OnChooseHero(HeroDefine hero)
    {
        // The null entry reserves the hero before loading ends, so a second tap meanwhile does not
        // make a second formation.
        if (!s_formations.TryAdd(hero.hero_id, null))
            return;

        // A random point at most 20 from the city, so that the formations do not all stand on one
        // spot.
        var place = TestFormation.City + (Around * Dice.InsideUnitCircle);
        var description = TestFormation.Describe(
            [new FormationHero { heroId = hero.hero_id }], TestFormation.StandardUnits(), ENMU_FORMATION_TYPE.COMMON);
        TestFormation.Make(ENMU_FORMATION_TYPE.COMMON, place, description, troop =>
        {
            TestFormation.Stand(troop, place);
            TestFormation.Mark(troop);
            s_formations[hero.hero_id] = troop;
        });
    }

    public void OnBtnStartup()
    {
        foreach (var (hero, troop) in Formations.Where(each => each.Troop.State != FIGHT))
        {
            Order(troop, FIGHT);
            troop.TriggerSkill($"{hero}");
        }

        // Repeat reads the table afresh each time, so a formation that finishes loading later
        // joins in without another press.
        s_skills = Timer.Start(RepeatSeconds, static () => Repeat(), looped: true);
        Close();
    }

    public void OnBtnRemoved()
    {
        foreach (var (_, troop) in Formations)
            Order(troop, IDLE);
        s_skills?.Cancel();
        Close();
    }

    protected override void InitData()
    {
        foreach (var hero in Data.All<HeroDefine>())
        {
            var button = DemoKit.AddItem(
                view.m_btn_hero_item_GameButton, view.m_glg_content_GridLayoutGroup.Object, Text(hero.l_nameID), () => OnChooseHero(hero));
            button.Object.Name = $"hero_{hero.hero_id}";
        }
    }

    protected override void BindUIEvent()
    {
        view.m_btn_startup_GameButton.OnClick(OnBtnStartup);
        view.m_btn_removed_GameButton.OnClick(OnBtnRemoved);
    }

    /// <summary>
    /// Both points are the troop's own position, so the order changes its state without naming
    /// another place.
    /// </summary>
    private static void Order(Troop troop, ENMU_FORMATION_STATE state) =>
        troop.SetState(state, troop.Object.Position.XZ(), troop.Object.Position.XZ(), Speed);

    private static void Repeat()
    {
        foreach (var (hero, troop) in Formations)
            troop.TriggerSkill($"{hero}");
    }
}
