/*
 * Fills a window with hero, troop, player and flag cells, backed by a small roster made on the
 * spot. InitData creates that roster if no HeroProxy exists, and BindUIData then draws the fixed
 * cells and calls Show for the first hero. Show redraws all that depends on the chosen hero and is
 * itself the handler of the hero cells and the picker, so each choice comes back to it.
 */
using Protomsg;

namespace Client;

/// <summary>Shows the cells of heroes, soldiers, players and alliances on a made-up roster.</summary>
public sealed class UI_Sample_CellsMediator(SceneObject go) : WindowMediator<UI_Sample_CellsView>(go)
{
    public static readonly UIInfo Window = new(UI_Sample_CellsView.VIEW_NAME, typeof(UI_Sample_CellsView), UI.s_popWin);

    private const int Pia = 1012, Fenn = 1009, Edric = 1001, Samira = 1002, Maelis = 1004, Khorvan = 1005, Tamsu = 1006;
    private const int Stars = 6;
    private const int TitleText = 1970005, PowerText = 300005, DefenceText = 2500016;

    /// <summary>
    /// The order of the cells in the window. Tamsu and Khorvan are shown without being in the
    /// roster below.
    /// </summary>
    private static readonly int[] s_shown = [Pia, Fenn, Edric, Samira, Maelis, Tamsu, Khorvan];

    protected override void InitData()
    {
        UI_Sample_ItemsMediator.RegisterModels();
        // A HeroProxy that is already there, be it from the game or an earlier opening, is left as
        // it is, and everything below is skipped.
        if (FindProxy<HeroProxy>() != null)
            return;

        Facade.RegisterProxy(new HeroProxy());
        Proxy<HeroProxy>().InitHeroInfos(new()
        {
            Infos =
            {
                Owned(Pia, level: 1, star: 1, 1), Owned(Fenn, 24, 3, 4, 2, 1), Owned(Edric, 12, 2, 3, 1), Owned(Samira, 48, 5, 5, 5, 5, 5),
                Owned(Maelis, 50, 6, 5, 5, 5, 5),
            },
        });
        // Only possible after InitHeroInfos, which brings in the data of the owned heroes.
        HeroOf(Fenn).data!.talentPoint = 2;
        Proxy<PlayerProxy>().MainHeroId = Edric;
        // The bag gets exactly as many of Tamsu's hero_debris as hero_debris_num names.
        var tamsu = HeroOf(Tamsu).config;
        Proxy<BagProxy>().UpdateItem(new() { Info = new() { ItemId = (uint)tamsu.hero_debris, Count = (uint)tamsu.hero_debris_num } });
    }

    protected override void BindUIData()
    {
        Show(HeroOf(Edric));
        // Takes every third row of the table, starting with the first: rows 0, 3, 6 and so on, up
        // to seven kinds.
        var kinds = Data.All<TroopDefine>().Where((_, i) => i % 3 == 0).Take(7);
        // Higher ranks get fewer soldiers: 25,000 at rank 1, 12,500 at rank 2. A rank of zero
        // would fail in the division.
        view.m_army.SetInfo(new PlayerTroopInfo
        {
            soldierInfo = [.. kinds.Select(kind => new SoldierData(kind.id, 25_000 / kind.rank, kind.rank))],
            woundNum = 500,
        });
        view.m_attributes.AddAttr(DefenceText, "4", "2", p: true);
        view.m_attributes.AddAttr(PowerText, "1,200", "450");
        view.m_attributes.RefreshUI();
        view.m_flag.setData(FlagIcon.Default);
        view.m_player.LoadPlayerIcon2("3|104");
    }

    protected override void BindUIEvent()
    {
        view.m_frame.m_btn_close_GameButton.OnClick(Close);
        view.m_flag.m_btn_flag_GameButton.OnClick(view.m_flag.RandomFlag);
    }

    /// <summary>
    /// The id must be known to the proxy, as no caller checks for null. Heroes who aren't owned are
    /// looked up here too.
    /// </summary>
    private static HeroProxy.Hero HeroOf(int id) => Proxy<HeroProxy>().GetHeroByID(id)!;

    /// <summary>
    /// Zip stops at the shorter list, so skills without a given level are left out: Fenn gets her
    /// first three at levels 4, 2 and 1. Her experience is 40 * 24 = 960.
    /// </summary>
    private static Protomsg.HeroInfo Owned(int id, uint level, uint star, params uint[] skillLevels) => new()
    {
        HeroId = (uint)id, HeroLv = level, Star = star, Exp = 40 * level, TalentIndex = 1,
        Skills = { Data.Get<HeroDefine>(id).skill.Zip(skillLevels, (key, lv) => new SkillInfo { SkillId = (uint)key, SkillLv = lv }) },
    };

    private void Show(HeroProxy.Hero hero)
    {
        view.m_cell.Repeat(s_shown.Length, (cell, i) =>
        {
            cell.SetHero(HeroOf(s_shown[i]));
            cell.Selected(hero);
            cell.AddClickEvent(Show);
        });
        view.m_head.SetHero(hero, isAddM: true);
        view.m_head.SetLevel(hero.level);
        // One slot more than the hero has skills, so the last slot number equals the skill count.
        view.m_skill.Repeat(hero.config.skill.Count + 1, (skill, slot) => skill.SetSkillInfo(hero, slot));
        view.m_talent.Repeat(hero.config.talent.Count, (talent, i) => talent.SetTalentId(hero.config.talent[i]));
        // Star i is lit while it is below the hero's count: with 3 stars, numbers 0 to 2 are lit
        // and 3 to 5 are not.
        view.m_star.Repeat(Stars, (star, i) => star.setHight(hero.star > i));
        // At the highest level the bar gets 0 as its goal, and levelConfig isn't read.
        view.m_bar.SetExp(hero.exp, hero.IsMaxLevel() ? 0 : hero.levelConfig!.exp);
        view.m_bar.m_btn_add_GameButton.OnClick(() => view.m_levelUp.SetData(hero));
        view.m_picker.SetData(new() { title = Text(TitleText), selectHero = hero, type = HeroProxy.SortType.Rare, CloseCallback = Show });
    }
}
