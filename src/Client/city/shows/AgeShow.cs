/*
 * Runs the age show as a chain of steps, each started by a camera callback, a timer, a loaded
 * effect or the end of a dialog. AgeChangeEffect claims the show by setting m_age; the steps then
 * go through tip, waves of buildings, wall and banner, decorations and the descent, and End gives
 * everything back. While m_age is set no second show can start, and a newer age waits in
 * City.AgeChange until CheckedAgeChange picks it up. Stage tells taps and dialogs which step is
 * running, and m_run lets callbacks of an ended show be recognised.
 */
using static Client.CityGlobalMediator;
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The player's city enters a new age: the camera rises, the buildings change in waves, and a banner names the age.</summary>
internal sealed class AgeShow(BuildingModels models, NewBuildingPlacement placement)
{
    private const float ZoomMilliseconds = 500;
    private const double TipSeconds = 2, BannerSeconds = 4.8, DecorationSeconds = 2;

    /// <summary>The age that is being shown, from the opening dialog on.</summary>
    private CityAgeSizeDefine? m_age;

    /// <summary>
    /// The one pending wait or the loop of waves. Steps share it, so cancelling it stops whatever
    /// the show would do next by time.
    /// </summary>
    private Timer? m_next;
    /// <summary>
    /// Number of the current show, raised by End. Callbacks that cannot be cancelled keep a copy
    /// and compare it when they arrive.
    /// </summary>
    private int m_run;

    /// <summary>
    /// Stays None during the opening dialog although m_age is already set; OnDialogEnd relies on
    /// that to start the steps only once.
    /// </summary>
    public AgeChangeProcess Stage { get; private set; }

    private static SceneObject StoryLayer => CoreUtils.uiManager.GetUILayer(UILayer.StoryLayer).Object;

    /// <summary>One for each radius that has buildings, nearest first, and a last one for those beyond.</summary>
    public static List<List<CityBuildingInfo>> GetSortBuildingInfoByDis(
        IEnumerable<CityBuildingInfo> buildings, (int x, int y) centre, List<int> radii) =>
    [
        .. from building in buildings
           where building.type is not (TownCenter or CityWall or GuardTower or >= Road)
           let away = (x: building.pos.x - centre.x, y: building.pos.y - centre.y)
           group building by radii.TakeWhile(radius => (away.x * away.x) + (away.y * away.y) >= radius * radius).Count() into wave
           orderby wave.Key
           select wave.ToList(),
    ];

    /// <summary>Starts a show that has waited for the city to be in view.</summary>
    public void CheckedAgeChange()
    {
        if (!City.AgeChange || !PlayerProxy.LoadCityFinished || m_age != null || CityRoot == null)
            return;

        City.AgeChange = false;
        AgeChangeEffect();
    }

    public void AgeChangeEffect()
    {
        var age = City.GetCityAgeSizeDefine();
        if (m_age != null || !PlayerProxy.LoadCityFinished || CityRoot == null)
        {
            // A request that cannot start now is kept, unless it is for the age already on show.
            // With age 3 running, a call that finds age 4 sets the flag, and one that finds age 3
            // again clears it.
            City.AgeChange = m_age != age;
            return;
        }

        // Set before the notifications, so a call that they cause finds the show taken.
        m_age = age;
        placement.LetGo();
        Notify(CmdConstant.AgeStart);
        if (age.ageDialogBegin == 0)
            AgeChangeEffect1();
        else
            Notify(CmdConstant.ShowChapterDiaglog, age.ageDialogBegin);
    }

    public void OnDialogEnd(int dialog)
    {
        var age = City.GetCityAgeSizeDefine();
        if (dialog == age.ageDialogBegin && m_age != null && Stage == AgeChangeProcess.None)
            AgeChangeEffect1();
        // The closing dialog opens after End has cleared m_age, so this test cannot depend on a
        // running show.
        if (dialog == age.ageDialogEnd)
            Notify(CmdConstant.AgeEnd);
    }

    /// <summary>A tap cuts the last two waits short.</summary>
    public void ChangeAgeSkip()
    {
        // Both steps replace or cancel the running wait, so a tap does not make them run twice. At
        // other stages a tap does nothing.
        if (Stage == AgeChangeProcess.ShowAgeUI)
            AgeChangeCloseAgeShowUI();
        else if (Stage == AgeChangeProcess.CloseAgeUI)
            AgeChangeMoveDownToCity();
    }

    /// <summary>The city has gone from under the show: everything that it took is given back.</summary>
    public void Cancel()
    {
        if (m_age == null)
            return;

        // Only effects already on the layer are found here. One still loading is destroyed on
        // arrival, because End raises m_run.
        RemoveFromStoryLayer(RS.AgeTips);
        RemoveFromStoryLayer(m_age.ageShowUI);
        End();
        Notify(CmdConstant.AgeEnd);
    }

    private static void RemoveFromStoryLayer(string name) => CoreUtils.assetService.Destroy(CityEffects.GetEffect(name, StoryLayer));

    private static void ShowBubbles(bool areShown) =>
        CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Object.Get<Engine.UI.CanvasGroup>()?.Alpha = areShown ? 1 : 0;

    private static void Sparkle(SceneObject at) => CityEffects.AddEffect(CityEffects.LevelUp, at.Position);

    /// <summary>Begins the show: the camera flies to the city. Each step starts the next.</summary>
    private void AgeChangeEffect1()
    {
        Notify(CmdConstant.ShowMask);
        WorldCamera.ViewTerrainPos(City.RolePos.X, City.RolePos.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        Notify(CmdConstant.RemoveBuildHud);
        Stage = AgeChangeProcess.CameraMoveToAge;
        Zoom("city_age", ZoomMilliseconds, WhileRunning(ShowTip));
    }

    private void ShowTip()
    {
        CityPeople.Own?.ClearNPC();
        CityPeople.Own?.AreHidden = true;
        // Held until End releases it with the same owner.
        WorldCamera.Hold(this);
        ShowBubbles(false);
        AudioManager.Instance.PlayAgeEffectSound(m_age!.age);
        Stage = AgeChangeProcess.ShowAgeTips;
        AddToStoryLayer(RS.AgeTips, _ => After(TipSeconds, AgeChangeBeginBuildingChange));
    }

    private void AgeChangeBeginBuildingChange()
    {
        Stage = AgeChangeProcess.BuildingChange;
        RemoveFromStoryLayer(RS.AgeTips);
        var hall = City.GetBuildingInfoByType(TownCenter);
        Remake(hall, Sparkle);

        // Radii must ascend, since counting stops at the first one that exceeds the distance. With
        // radii 5 and 10, a building 3 and 4 cells away lies exactly at 5 and falls in the second
        // wave. Radii without buildings yield no wave, so no tick is empty. Without a hall,
        // distances are measured from 0, 0.
        var waves = new Queue<List<CityBuildingInfo>>(
            GetSortBuildingInfoByDis(City.CityBuildingInfoDic.Values, hall?.pos ?? (0, 0), m_age!.effectRange));
        // The interval is in milliseconds, the timer takes seconds. The end comes one tick after
        // the last wave: three waves end on the fourth tick.
        m_next = Timer.Start(CityRoot!.GetOrAdd<CastleContainer>().AgeChangeInterval / 1000.0, () =>
        {
            if (waves.TryDequeue(out var wave))
                wave.ForEach(building => Remake(building, Sparkle));
            else
                AgeChangeBuildingChangeEnd();
        }, looped: true);
    }

    private void AgeChangeBuildingChangeEnd()
    {
        // The loop would otherwise find the queue empty at each tick and end the change again.
        m_next?.Cancel();
        CityPeople.Own?.AreHidden = false;

        // A wider wall pushes back all that grows around it.
        Afterglow.LeaveWorld(WorldCamera.GetCamera());
        // People and fires wait for the callback, when the new wall exists.
        Remake(City.GetBuildingInfoByType(CityWall), wall =>
        {
            CityPeople.Start();
            Sparkle(wall.FindDescendant("effect") ?? wall);
            CityFires.SetCityFireState(City.MyCityObjData);
        });
        // The towers are one building, so each box collider in it marks a place to sparkle.
        Remake(City.GetBuildingInfoByType(GuardTower),
            towers => towers.GetAllInChildren<BoxCollider>().ForEach(box => Sparkle(box.Object)));
        CloseWindows();
        CityEffects.AddEffect(CityEffects.NewAge, CityRoot!.Position);
        // The stage changes only when the banner has loaded; until then a tap cannot close it.
        AddToStoryLayer(m_age!.ageShowUI, banner =>
        {
            Stage = AgeChangeProcess.ShowAgeUI;
            banner.GetInChildren<Engine.UI.Text>(includeInactive: true)?.text = Text(m_age.l_nameId);
            After(BannerSeconds, AgeChangeCloseAgeShowUI);
        });
    }

    private void AgeChangeCloseAgeShowUI()
    {
        Stage = AgeChangeProcess.CloseAgeUI;
        RemoveFromStoryLayer(m_age!.ageShowUI);
        City.GetBuildingInfosByGroupType(EnumBuildingGroupType.Decorative).ForEach(decoration => Remake(decoration, null));
        Proxy<CityRoadProxy>().ClearAllRendererInfo();
        After(DecorationSeconds, AgeChangeMoveDownToCity);
    }

    private void AgeChangeMoveDownToCity()
    {
        // A tap can arrive before the decorations' wait is over; left running, that timer would
        // start the descent a second time.
        m_next?.Cancel();
        Stage = AgeChangeProcess.CameraMoveDown;
        Zoom("city_default", ZoomMilliseconds, WhileRunning(() =>
        {
            // Read before End, which clears m_age. An age without an opening dialog gets no
            // closing one either, and AgeEnd is sent at once; otherwise OnDialogEnd sends it when
            // the dialog closes.
            var closingDialog = m_age!.ageDialogBegin == 0 ? 0 : m_age.ageDialogEnd;
            End();
            if (closingDialog == 0)
                Notify(CmdConstant.AgeEnd);
            else
                Notify(CmdConstant.ShowChapterDiaglog, closingDialog);
        }));
    }

    private void End()
    {
        m_next?.Cancel();
        (m_age, Stage) = (null, AgeChangeProcess.None);
        CityPeople.Own?.AreHidden = false;
        // From here on, pending zooms and loading effects of this show no longer match and are
        // dropped.
        m_run++;
        WorldMainCamera.Instance?.Release(this);
        ShowBubbles(true);
        Notify(CmdConstant.HideMask);
    }

    /// <summary>One that was removed meanwhile stays away.</summary>
    private void Remake(CityBuildingInfo? building, Action<SceneObject>? made)
    {
        if (building is { IsConfirmed: true })
            models.Create(building, made, replace: true);
    }

    private void AddToStoryLayer(string name, Action<SceneObject> added)
    {
        // Taken at the request, not on arrival, so an effect that loads after End is destroyed
        // instead of staying on the layer with no step left to remove it.
        var run = m_run;
        CityEffects.AddEffect(name, StoryLayer, effect =>
        {
            if (run == m_run)
                added(effect);
            else
                CoreUtils.assetService.Destroy(effect);
        });
    }

    private void After(double seconds, Action step)
    {
        // Starting a wait drops the previous one, so at most one step is due by time.
        m_next?.Cancel();
        m_next = Timer.Start(seconds, step);
    }

    /// <summary>The step, unless this show has ended before it is called.</summary>
    private Action WhileRunning(Action step)
    {
        var run = m_run;
        return () =>
        {
            if (run == m_run)
                step();
        };
    }
}
