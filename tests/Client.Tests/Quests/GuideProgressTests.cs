/*
 * Checks how the guide decides which stage comes next and what it reports to the server. Build
 * gives the player a building that fulfils a stage, and the requests are then read back with Sent.
 * The switches of the guide are static, so a test has to set those it depends on.
 */
using Protomsg;
using Tables;

namespace Client.Tests;

public sealed class GuideProgressTests : ModelTest
{
    /// <summary>
    /// Runs before each test, so the one that switches the guide off does not affect the others.
    /// </summary>
    public GuideProgressTests() => GuideProxy.IsOpenGuide = true;

    private static GuideProxy Guide => Proxy<GuideProxy>();

    [Fact]
    public void A_stage_that_the_player_has_outgrown_is_recorded_once()
    {
        Assert.Equal(1, Guide.GetNeedNextGuideStage(0));
        Build(EnumCityBuildingType.Farm);

        Assert.Equal(2, Guide.GetNeedNextGuideStage(0));
        var record = Assert.Single(Sent<MsgCL2GSGuideRecordRequest>());
        // Stage 1 is bit 0 of the mask, hence 1; 106 is step 6 of stage 1, its last.
        Assert.Equal((1u, 1ul, 106u, 6u), (record.Type, record.NoviceGuideStep, record.ConfigId, record.ConfigId2));

        GuideProxy.IsOpenGuide = false;
        Assert.Equal(-1, Guide.GetNeedNextGuideStage(0));
    }

    [Fact]
    public void A_wall_in_the_builders_hands_passes_its_stage_without_a_record()
    {
        Build(EnumCityBuildingType.CityWall);
        Assert.False(Guide.IsCompletedByStage(3));
        // The wall alone does not fulfil stage 3. The queue has to name building 5, the id that
        // Build gives.
        Player.GetBuildQueue()[1] = new BuildWorkInfo { BuildingId = 5 };
        Assert.True(Guide.IsCompletedByStage(3));
        Assert.Empty(Sent<MsgCL2GSGuideRecordRequest>());
    }

    [Fact]
    public void Only_the_last_step_completes_a_stage_and_each_guide_has_its_own_mask()
    {
        Guide.RequestRecordGuideStep(3, 4, 304);
        Guide.RequestRecordGuideStep(3, 5, 305);
        Proxy<FuncGuideProxy>().RequestRecordGuideStage(63);
        Proxy<FuncGuideProxy>().RequestRecordGuideStage(65);

        // Step 4 leaves the mask at 0, and step 5, the last of stage 3, sets bit 2, which is 4.
        // Feature 63 sets bit 62; 65 has no bit in 64, so its record repeats the mask unchanged.
        Assert.Equal(
            [(1u, 0ul), (1u, 4ul), (2u, 1ul << 62), (2u, 1ul << 62)],
            Sent<MsgCL2GSGuideRecordRequest>().Select(record => (record.Type, record.NoviceGuideStep)));
    }

    [Fact]
    public void A_reload_in_the_middle_leaves_no_switch_on()
    {
        // All three are static and would outlive the scene if the command did not clear them.
        GuideProxy.IsGuideing = GuideProxy.IsGuidingShieldMapObject = FuncGuideProxy.IsFuncGuiding = true;
        new ResetSceneCmd().Execute(default);
        Assert.False(GuideProxy.IsGuideing || GuideProxy.IsGuidingShieldMapObject || FuncGuideProxy.IsFuncGuiding);
    }

    private static void Build(EnumCityBuildingType type) => Proxy<CityBuildingProxy>().AddBuild(
        new CityBuildingInfo(5, type, isPlayer: true) { level = 1, buildingStatus = BuildingStatus.KBuildingStatusNormal }, null);
}
