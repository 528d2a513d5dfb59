/*
 * Checks the two halves of the feature guide: the trigger, which marks a feature in the player's
 * bit mask and starts its talk, and the window, which points at a target until a tap ends the
 * step. Both count the notifications caught by Listen, which has to be called before the action.
 */
using Engine.UI;
using Tables;

namespace Client.Tests;

public class FeatureGuideTests : PlayerTest
{
    private const int Bag = 3, BagTalk = 30301;

    [Fact]
    public void A_feature_is_introduced_once_and_not_while_the_guide_runs()
    {
        Player.NoviceGuideStepEx = 0;
        var talks = Listen(CmdConstant.ShowNPCDiaglog);

        GuideProxy.IsGuideing = true;
        Send(CmdConstant.FuncGuideTrigger, Bag);
        GuideProxy.IsGuideing = false;
        // A trigger that comes while the guide runs is dropped and not kept for later, so the mask
        // is still 0.
        Assert.Equal(0, Player.NoviceGuideStepEx);

        Send(CmdConstant.FuncGuideTrigger, Bag);
        Send(CmdConstant.FuncGuideTrigger, Bag);
        // Feature 3 sets bit 2, so the mask is 4. Single shows that the second trigger started no
        // further talk.
        Assert.Equal((1L << (Bag - 1), BagTalk), (Player.NoviceGuideStepEx, Assert.Single(talks).Body));
    }

    /// <summary>A hint that only points goes with the next touch, and its button still leads on.</summary>
    [Theory]
    [InlineData(0, 0, 0, 1)]
    [InlineData(1, 0, 1, 1)]
    [InlineData(0, 1, 0, 1)]
    public void A_step_ends_with_its_button_or_with_any_tap(int guideArena, int guideCancel, int afterTapBeside, int afterTapOnTarget)
    {
        var done = Listen(CmdConstant.NextFuncGuideStep);
        var target = new SceneObject("target", CoreUtils.uiManager.GetUILayer((int)UILayer.WindowLayer).Object);
        target.GetOrAdd<RectTransform>().Size = new Vector2(100, 50);
        target.GetOrAdd<Empty4Raycast>();
        target.GetOrAdd<GameButton>();
        UI.s_funcGuide.Show(new GuideTargetParam
        {
            AreaTarget = target,
            DefineData = new GuideExDefine
            {
                ID = 9901, findWay = 1, uiType = 1, guideArrowhead = 8, guideArena = guideArena, guideCancel = guideCancel,
                civilization = [], heroSound = [], languageSet = [], soundClient = [],
            },
        });
        WaitFor(UI.s_funcGuide);
        Driver.Pause(0.4);
        Assert.True(FuncGuideProxy.IsFuncGuiding);

        // This point lies outside the target of 100 by 50. With guideArena 1 the tap already ends
        // the step, and with guideCancel 1 it sends nothing.
        Driver.Tap(new Vector2(300, 300));
        Driver.Pause(0.1);
        Assert.Equal(afterTapBeside, done.Count);
        // The target sits in the middle of the screen. After guideArena has ended the step, this
        // tap must not count a second time.
        Driver.Tap(new Vector2(Screen.Width / 2, Screen.Height / 2));
        Driver.Pause(0.1);
        Assert.Equal(afterTapOnTarget, done.Count);
        Assert.False(FuncGuideProxy.IsFuncGuiding);
    }
}
