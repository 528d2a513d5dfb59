/*
 * Turns game events into progress for the lesson. GuideGlobalMediator.Listen subscribes these
 * handlers, and each compares lesson.Step with what the event reports, so an event that the
 * current step does not wait for does not end it. A match leads to OnHappened, or to
 * PlayAwaitedTalk for the fog. One handler works the other way: OnBuildingStart raises a level-up
 * notification that comes back to OnBuildingLevelUp.
 */
using Protomsg;
using static Client.GuideGlobalMediator;

namespace Client;

/// <summary>Tells the lesson when the game has done what its <see cref="AwaitedStep"/> waits for.</summary>
internal sealed class GuideEvents(GuideLesson lesson)
{
    private const int FirstTask = 2, FirstTaskClaim = 1109;

    public void OnTask(TaskInfo task)
    {
        if (lesson.Step == 0 || task.taskState != TaskState.received)
            return;

        Debug($"完成任务taskId: {task.taskID}");
        if (task.taskID == FirstTask && lesson.Step == FirstTaskClaim)
            lesson.OnHappened();
    }

    /// <summary>One that takes no time to build is finished too, and no other message says so.</summary>
    public static void OnBuildingStart(long index)
    {
        var city = Proxy<CityBuildingProxy>();
        // The level-up is sent from a timer, after this handler has returned, and only while the
        // guide runs.
        if (GuideProxy.IsGuideing && city.GetBuildingInfoByindex(index) is { buildingStatus: BuildingStatus.KBuildingStatusNormal })
            Timer.Start(0.01, () => Notify(CmdConstant.CityBuildingLevelUP, index), owner: city.GetBuildObjByID(index));
    }

    public void OnBuildingLevelUp(long index)
    {
        if (lesson.Step == 0 || Proxy<CityBuildingProxy>().GetBuildingInfoByindex(index) is not { } building)
            return;

        Debug($"升级建筑: {index}");
        // Read before OnHappened, which may move the lesson on to another step.
        var isFarm = lesson.Step == AwaitedStep.Farm;
        // A farm that levels up during Tavern gives false, but during Wall or TownHall the type is
        // not compared and it counts.
        var isAwaited = lesson.Step switch
        {
            AwaitedStep.Farm => building.type == EnumCityBuildingType.Farm,
            AwaitedStep.Tavern => building.type == EnumCityBuildingType.Tavern,
            AwaitedStep.ScoutCamp => building.type == EnumCityBuildingType.ScoutCamp,
            AwaitedStep.Wall or AwaitedStep.TownHall => true,
            _ => false,
        };
        if (!isAwaited)
            return;

        lesson.OnHappened();
        if (isFarm)
            Notify(CmdConstant.GuideForceShowResCollect, building);
    }

    public void OnTrainingChanged()
    {
        if (lesson.Step != AwaitedStep.Soldiers || !GuideManager.Instance.IsGuideSoldierTrain || !GuideHeadStart.IsTraining)
            return;

        // Cleared first, so that a further change of the queue does not count again.
        GuideManager.Instance.IsGuideSoldierTrain = false;
        lesson.OnHappened();
    }

    public void OnFightEnd()
    {
        // The end of the first fight only asks for the second monster; the step itself is not
        // ended here.
        if (lesson.Step == AwaitedStep.FirstFight)
            Notify(CmdConstant.GuideSecondSearchMonster);
        else if (lesson.Step == AwaitedStep.SecondFight)
            lesson.OnHappened();
    }

    public void OnFogExplored(bool isUnreachable)
    {
        if (lesson.Step == 0)
            return;

        GuideManager.Instance.IsExploreFogGuide = false;
        if (isUnreachable || lesson.HasShownScout)
            lesson.PlayAwaitedTalk(AwaitedStep.Fog);
    }

    /// <summary>The scout may have arrived while the link was down.</summary>
    public void OnFogBack()
    {
        if (lesson.HasShownScout && GuideHeadStart.HasExploredFog)
            lesson.PlayAwaitedTalk(AwaitedStep.Fog);
    }
}
