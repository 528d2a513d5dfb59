/*
 * Checks the cells that show heroes: heads, the picker and skills. Most tests fill the same cell
 * several times, since lists reuse their cells and whatever the earlier hero switched on must go
 * off again. Heroes are owned or not according to the notices a test sends first, and the results
 * are read from the widgets, from the tips they open or from the callbacks they trigger.
 */
using Protomsg;

namespace Client.Tests;

public class HeroCellTests : CellTest
{
    [Fact]
    public void A_reused_cell_keeps_nothing_of_the_hero_before()
    {
        var edric = Awakened(Edric);
        // An unspent talent point, together with being the main hero, an awakened one and the
        // selected one, lights the marks listed below.
        edric.TalentPoint = 1;
        Own(edric);
        Player.MainHeroId = Edric;
        var cell = Make<UI_Item_CaptainHead_SubView>("UI_Item_CaptainHead");
        // All of these are on for the first hero and must be off for the second, who is not owned.
        Component[] marks =
        [
            cell.m_img_promote_PolygonImage, cell.m_img_state_defense_PolygonImage, cell.m_pl_effect, cell.m_img_selected_PolygonImage,
            cell.m_img_level_PolygonImage, cell.m_UI_Model_HeadStar5.m_img_star_PolygonImage,
        ];
        var head = cell.m_UI_Model_CaptainHead;

        cell.SetHero(HeroOf(Edric));
        Assert.True(cell.Selected(HeroOf(Edric)));
        Assert.All(marks, mark => Assert.True(IsOn(mark), mark.Object.Name));
        Assert.False(cell.m_UI_Model_HeadStar6.gameObject.Active);
        Assert.Equal("hero_head[img_com_heroframe_up2]", head.m_UI_Model_CaptainHead_PolygonImage.assetName);

        cell.SetHero(HeroOf(Khorvan));
        Assert.All(marks, mark => Assert.False(IsOn(mark), mark.Object.Name));
        Assert.Equal("hero_head[img_com_heroframe5]", head.m_UI_Model_CaptainHead_PolygonImage.assetName);
        // Khorvan is not owned, so the cell counts his shards instead, none of ten, and his
        // portrait is tinted.
        Assert.Equal(("0/10", false), (cell.m_lbl_count_LanguageText.text, IsOn(cell.m_img_summon_PolygonImage)));
        Assert.NotEqual(Color.White, head.m_img_char_PolygonImage.Color);

        // Ten shards are just enough: the portrait turns white and the summon mark appears, once
        // the cell is set again.
        Receive(new MsgGS2CLUpdateItemNotice { Info = new() { ItemId = (uint)HeroOf(Khorvan).config.hero_debris, Count = 10 } });
        cell.SetHero(HeroOf(Khorvan));
        Assert.Equal((Color.White, true), (head.m_img_char_PolygonImage.Color, IsOn(cell.m_img_summon_PolygonImage)));
    }

    [Fact]
    public void A_head_has_one_glow_however_quickly_its_hero_changes()
    {
        Own(Awakened(Edric), Awakened(Maelis), Awakened(Fenn));
        var head = Make<UI_Model_CaptainHead_SubView>("UI_Model_CaptainHead");
        // Shows the heroes one right after another without a pause, then waits and returns the
        // names of the glows still active under the holder. A glow that arrived late for an
        // earlier hero would show up here as an extra name.
        string[] After(params (int Hero, bool IsSmall)[] shown)
        {
            foreach (var (hero, isSmall) in shown)
                head.SetHero(HeroOf(hero), isSmall);
            Driver.Pause(0.3);
            var holder = head.m_pl_effect.Object;
            return [.. Enumerable.Range(0, holder.ChildCount).Select(holder.GetChild).Where(glow => glow.ActiveInHierarchy)
                .Select(glow => glow.Name)];
        }

        Assert.Equal(["UI_10063_1M"], After((Edric, true)));
        // The same hero twice must not leave two glows.
        Assert.Equal(["UI_10063_2"], After((Maelis, false), (Maelis, false)));
        // Only the last call counts, for both the hero and the size: the name is that of Maelis,
        // with the M of a small head.
        Assert.Equal(["UI_10063_2M"], After((Edric, false), (Maelis, true)));
        // Fenn has no glow even when awakened, so the one asked for Edric must not remain.
        Assert.Empty(After((Edric, true), (Fenn, true)));
    }

    [Fact]
    public void An_emptied_head_shows_its_next_hero()
    {
        var head = Make<UI_Model_CaptainHead_SubView>("UI_Model_CaptainHead");

        head.SetEmpty();
        head.SetHero(Samira, 7L);
        Assert.True(IsOn(head.m_img_char_PolygonImage) && IsOn(head.m_lbl_lv_LanguageText));

        // A hidden level stays hidden through emptying and refilling, while emptying alone, as
        // above, does not hide it for the next hero.
        head.HideLv();
        head.SetEmpty();
        head.SetHero(Samira, 7L);
        Assert.False(IsOn(head.m_lbl_lv_LanguageText));
    }

    [Fact]
    public void The_picker_lists_the_holder_first_and_answers_only_its_latest_request()
    {
        Own(Hero(Pia, level: 30), Hero(Fenn, 20), Hero(Edric, 10), Hero(Samira, 5), Hero(Maelis, 1), Hero(Khorvan, 2));
        var picker = Make<UI_Item_CaptainList_SubView>("UI_Item_CaptainList");
        var picked = new List<int>();
        // Replaced at once by the next request. Its callback would add 0, which must not turn up
        // among the picked heroes.
        picker.SetData(new() { type = HeroProxy.SortType.Star, CloseCallback = _ => picked.Add(0) });
        picker.SetData(new()
        {
            selectHero = HeroOf(Samira), ignoreHero = HeroOf(Khorvan), type = HeroProxy.SortType.Rare,
            CloseCallback = hero => picked.Add(hero.config.hero_id),
        });
        // Waits for the list to settle, clicks each visible cell and returns the heroes in the
        // order shown. It clears the earlier picks first, so afterwards they hold just the answers
        // to these clicks. A row has two cells and the second may be unused, hence the filter.
        int[] Listed()
        {
            Driver.Pause(0.6);
            var rows = picker.m_sv_captainHead_ListView.itemList.Select(item => item.go!.ViewAs<UI_LC_Captain_SubView>());
            var cells = rows.SelectMany(row => new[] { row.m_UI_Item_CaptainHead1, row.m_UI_Item_CaptainHead2 })
                .Where(cell => cell.gameObject.Active);
            picked.Clear();
            foreach (var cell in cells)
                cell.m_UI_Item_CaptainHead_GameButton.Clicked.Invoke();
            return [.. cells.Select(cell => cell.hero!.config.hero_id)];
        }

        Assert.Equal([Samira, Maelis, Edric, Fenn, Pia], Listed());
        // Samira is listed but missing here: a click on the hero who already holds the place gives
        // no answer.
        Assert.Equal([Maelis, Edric, Fenn, Pia], picked);
        // Six heroes are owned and Khorvan is ignored, which leaves five.
        Assert.Equal("5", picker.m_lbl_count_LanguageText.text);

        Driver.Tap("btn_arr");
        Driver.Pause(0.4);
        Assert.True(IsOn(picker.m_UI_Item_CaptionArrType_Quality.m_img_img_PolygonImage));
        Driver.Tap("UI_Item_CaptionArrType_level");
        // By level the others follow with 30, 20, 10 and 1, while Samira with 5 still comes first
        // as the holder.
        Assert.Equal([Samira, Pia, Fenn, Edric, Maelis], Listed());
        Assert.Equal(("Level", null), (picker.m_lbl_arrtext_LanguageText.text, LoosePath.Find("UI_Pop_arrType")));

        // Puts Fenn at the head of one of the player's own troops, so that he is out when the
        // picker opens again.
        var march = new Protomsg.SyncEntityData { EntityId = 7, EntityType = Protomsg.EntityType.KEntityTypeMarch };
        Receive(new Protomsg.MsgGS2CLAddPlayerEntityNotice { SyncData = { march } });
        TroopHelp.GetArmyLandObjData(7)!.mainHeroId = Fenn;
        Shortcuts.Proxy<TroopProxy>().AddMyTroopId(7);
        picker.SetData(new() { ignoreOut = true, type = HeroProxy.SortType.Level, CloseCallback = _ => { } });
        // Fenn is left out for being away. With nobody selected or ignored now, Samira takes her
        // place by level and Khorvan, at level 2, is back between her and Maelis.
        Assert.Equal([Pia, Edric, Samira, Khorvan, Maelis], Listed());
    }

    /// <summary>
    /// Edric has two stars and skills at levels 3 and 1. Slot 0 therefore highlights the third
    /// value, 300. Slot 2 is still locked and names the stars it needs, unless the brief form is
    /// asked for, which shows +10% and says that the skill is passive. Slot 4 compares the effect
    /// before and after awakening.
    /// </summary>
    [Theory]
    [InlineData(0, false, "Strikes the enemy troop for 300%", "200/250/<color=#1c5a10>300</color>/350/400", "Unlocks")]
    [InlineData(2, false, "Garrison Defence +2%", "Unlocks at 3 stars.", "#1c5a10")]
    [InlineData(2, true, "Garrison Defence +10%", "(Passive)", "Unlocks")]
    [InlineData(4, false, "Before: Strikes the enemy troop for 400%", "Awakened: Strikes the enemy troop for 520%", "By skill level")]
    public void A_skill_explains_itself(int slot, bool isBrief, string said, string alsoSaid, string notSaid)
    {
        Own(Hero(Edric, star: 2, skills: [3, 1]));
        var skill = Make<UI_Item_CaptainSkill_SubView>("UI_Item_CaptainSkill");

        skill.SetSkillInfo(HeroOf(Edric), slot, isCreateTroop: isBrief);

        // In these rows only slot 0 is unlocked, so it shows its level and the others show the
        // grey icon.
        Assert.Equal((slot > 0, slot == 0), (IsOn(skill.m_img_icon_gray_PolygonImage), IsOn(skill.m_lbl_level_LanguageText)));
        var tip = TipOf(skill.m_UI_Item_CaptainSkill_GameButton);
        Assert.Contains(said, tip);
        Assert.Contains(alsoSaid, tip);
        Assert.DoesNotContain(notSaid, tip);
    }

    [Fact]
    public void A_skill_is_awakened_only_for_the_hero_that_is()
    {
        Own(Awakened(Edric));
        var skill = Make<UI_Item_CaptainSkill_SubView>("UI_Item_CaptainSkill");

        skill.SetSkillInfo(HeroOf(Edric), 4);
        Assert.True(IsOn(skill.m_img_Awakening_Image));
        // The same cell goes from the awakened skill to an ordinary one, so the mark has to be
        // switched off again.
        skill.SetSkillInfo(HeroOf(Edric), 0);
        Assert.False(IsOn(skill.m_img_Awakening_Image));
        Assert.EndsWith($"25% less damage for 4 seconds.\n{Text(166053)}", TipOf(skill.m_UI_Item_CaptainSkill_GameButton));

        // The level given here wins over the one the hero has: level 2 yields 250%, although
        // Edric's own skill is at 5.
        skill.SetSkillInfo(Edric, 10011, 2, isHeroAwaken: false, needShowLevel: true);
        Assert.Contains("for 250%", TipOf(skill.m_UI_Item_CaptainSkill_GameButton));

        skill.SetSkillInfo(HeroOf(Fenn), 4);
        Assert.False(skill.gameObject.Active);
    }
}
