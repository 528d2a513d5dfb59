/*
 * Drives the captain and talent windows as a player would, and checks the star offering's
 * arithmetic directly. Most tests replace the heroes with a notice, open a window and wait for the
 * screen before asserting, because windows change over several frames. The talent test instead
 * uses the local server and holds back one of its answers to catch a moment in between.
 */
using Protomsg;

namespace Client.Tests;

public sealed class HeroScreenTests : PlayerTest
{
    private const int Edric = 1001, Samira = 1002, Ilwen = 1003;
    private const string Name = "UI_Item_CaptainData/lbl_name";

    [Fact]
    public void A_hundred_swipes_leave_no_objects_behind()
    {
        UI.s_captain.Show();

        // These fill the pools.
        Swipe(10);
        Driver.Pause(3);
        // The baseline is taken only after the pools are warm, so pooled objects are not mistaken
        // for a leak.
        var (name, objects) = (Driver.TextOf(Name), Count());

        Swipe(100);
        Driver.Pause(3);

        Assert.Equal((name, objects), (Driver.TextOf(Name), Count()));

        void Swipe(int times)
        {
            // Directions alternate, so an even number of swipes ends on the hero it began with. An
            // odd count would break the comparison of names.
            for (var i = 0; i < times; i++)
            {
                var (from, before) = (Driver.PointOf("btn_char"), Driver.TextOf(Name));
                Driver.Drag(from, from + new Vector2(i % 2 == 0 ? -300 : 300, 0), seconds: 0.05);
                // Waiting for the new name makes each swipe count; otherwise the next drag could
                // start before this one has taken effect.
                Driver.WaitUntil(() => Driver.TextOf(Name) != before, () => "The hero has not changed.");
            }
        }

        static int Count() => Scene.Roots.Sum(Size);

        static int Size(SceneObject node) => 1 + Enumerable.Range(0, node.ChildCount).Sum(i => Size(node.GetChild(i)));
    }

    /// <summary>
    /// Ilwen is the highest at 10. Samira at 9 is chosen where Ilwen does not suit, and Edric at 3
    /// wins only through his unspent talent point.
    /// </summary>
    [Theory]
    [InlineData(EnumTaskType.ImposingAura, "Samira")]
    [InlineData(EnumTaskType.ALegendaryPerson, "Ilwen")]
    [InlineData(EnumTaskType.TheTalentedOne, "Edric")]
    [InlineData(EnumTaskType.MasterTactician, "Ilwen")]
    public void A_task_leads_to_the_highest_hero_whom_it_suits_or_else_to_the_highest(EnumTaskType task, string name)
    {
        Receive(new MsgGS2CLAllHeroNotice { Infos = { Owned(Edric, 3, points: 1), Owned(Samira, 9), Owned(Ilwen, 10) } });
        UI.s_captain.Show(new GOScrptGuide(task));
        Driver.WaitUntil(() => UI.s_fingerInfo.IsActive, () => "No finger points.");
        Assert.StartsWith(name, Driver.TextOf(Name));
    }

    [Fact]
    public void To_three_stars_leads_the_hero_who_has_two_and_needs_levels()
    {
        var twice = Owned(Samira, 14);
        twice.Star = 2;
        Receive(new MsgGS2CLAllHeroNotice { Infos = { Owned(Edric, 10), twice } });
        UI.s_captain.Show(new GOScrptGuide(EnumTaskType.ALegendaryPerson, param1: 3));
        Driver.WaitUntil(() => UI.s_fingerInfo.IsActive, () => "No finger points.");
        Assert.StartsWith("Samira", Driver.TextOf(Name));
        Assert.Equal("btn_add", ((FingerTargetParam)UI.s_fingerInfo.View!.data!).AreaTarget!.Name);
    }

    /// <summary>
    /// The second star takes 200: 30 + 100 fills 0.65 of it, while 30 + 400 fills it and leaves 230
    /// of the next 600. The last star takes 5400, so 5301 + 100 wastes 1.
    /// </summary>
    [Theory]
    [InlineData(1, 30, 100, 0.65f, 0f, 0)]
    [InlineData(1, 30, 400, 1f, 230 / 600f, 0)]
    [InlineData(4, 5300, 100, 1f, 0f, 0)]
    [InlineData(4, 5301, 100, 1f, 0f, 1)]
    public void An_offering_fills_star_after_star_and_wastes_only_beyond_the_last(
        int stars, int held, int placed, float next, float afterNext, long waste)
    {
        var info = Owned(Edric, 10);
        (info.Star, info.StarExp) = ((uint)stars, (ulong)held);
        Receive(new MsgGS2CLAllHeroNotice { Infos = { info } });
        var offering = new StarOffering(Proxy<HeroProxy>().GetHeroByID(Edric)!);
        offering.Slots[2] = new Tables.HeroStarExpDefine { exp = placed };

        Assert.Equal((next, afterNext, waste), (offering.FillOf(stars, placed), offering.FillOf(stars + 1, placed), offering.Waste));
    }

    [Fact]
    public void A_page_of_talents_that_is_just_being_put_to_use_is_not_reset_unasked()
    {
        const int Page = 2, Talent = 10101;
        Gm($"hero {Edric} 10", "give gems 1000");
        Facade.SendProtoBuf(new MsgCL2GSUpgradeTalentRequest { HeroId = Edric, TalentIndex = Page, TalentId = Talent });
        UI.s_captainTalent.Show(Proxy<HeroProxy>().GetHeroByID(Edric));
        Driver.WaitFor("btn_reset");
        Notify(CmdConstant.ClickTalentPage, Page);
        Driver.Tap("pl_talentPage/btn_back");
        // The server must stay silent here, so that the switch is still pending when reset is
        // tapped. The reply is then delivered by hand.
        LocalServer.Faults.IgnoreNext<MsgCL2GSTalentSwitchIndexRequest>();
        Driver.Tap("btn_change");
        Driver.Tap("UI_Win_TalentChangeAlert/btn_sure");
        Driver.WaitUntilGone("UI_Win_TalentChangeAlert");

        Driver.Tap("btn_reset");
        Receive(new MsgGS2CLTalentSwitchIndexReply { HeroId = Edric, TalentIndex = Page });

        // The late reply must not carry out the reset by itself: the question is still open and
        // the talent keeps its level.
        Driver.Expect("UI_Win_TalentChangeAlert", "Reset this page");
        Assert.Equal(1, Proxy<HeroProxy>().GetHeroByID(Edric)!.GetTalentLevel(Page, Talent));
    }

    private static HeroInfo Owned(uint id, uint level, uint points = 0) => new()
    {
        HeroId = id, HeroLv = level, Star = 1, TalentIndex = 1, TalentPoint = points,
        Skills = { new SkillInfo { SkillId = (id * 10) + 1, SkillLv = 1 } },
    };
}
