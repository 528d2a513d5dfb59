/*
 * Handles two separate things: light phases, sent at once or by timer, and a temporary city
 * position with a patch of opened fog. Begin moves the city if needed and picks the starting
 * light; the fog opens once the city has been moved and OnFogLoaded has been called, in either
 * order. GuideLesson calls DaiLightSwitch when a stage ends, and RecoverCityPos after UpgradeCity
 * to undo the move. The real position and the list of opened tiles are kept in GuideProxy, where
 * recovery reads them.
 */
using static Client.DayNightSwitch;
using static Client.EnumNewbieGuide;

namespace Client;

/// <summary>Sets the world around the guide: its light, and the fixed place with open fog at which the city stands for a while.</summary>
internal sealed class GuideStaging
{
    private const double PhaseSeconds = 2, DawnDelay = 4;
    private const int FogReach = 3;

    private readonly List<Timer> m_sequence = [];
    private bool m_isMoved, m_fogIsInitFinish;

    private static GuideProxy Progress => Proxy<GuideProxy>();

    private static FogSystemMediator? Fog => FindMediator<FogSystemMediator>();

    public static void SwitchDayNight(DayNightSwitch phase) => Notify(CmdConstant.SwitchDayNight, (int)phase);

    public void Begin(int stage)
    {
        if (!Progress.IsCompleteAttackMonsterGuide())
            MoveCity();

        var config = Data.Config;
        // The first unfinished stage decides: with A done and B open the light is DUST, which the
        // end of A leads to. With all three done it is null, so the control flag goes false and no
        // phase is sent.
        DayNightSwitch? light = !Progress.IsCompletedByStage(config.daySwitchGuideA) ? DAY
            : !Progress.IsCompletedByStage(config.nightSwitchGuideB) ? DUST
            : !Progress.IsCompletedByStage(config.duskSwitchGuideC) ? NIGHT : null;
        GuideProxy.IsLightingGuideControl = light != null;
        if (light is { } phase)
            SwitchDayNight(phase);
        ForceOpenFog();
    }

    public void OnFogLoaded()
    {
        m_fogIsInitFinish = true;
        ForceOpenFog();
    }

    public void StopLighting()
    {
        m_sequence.ForEach(step => step.Cancel());
        m_sequence.Clear();
    }

    /// <summary>The light that a stage's end brings.</summary>
    public void DaiLightSwitch(int stage)
    {
        var config = Data.Config;
        if (stage == config.daySwitchGuideA)
        {
            SwitchDayNight(DAY_TO_DUST);
        }
        else if (stage == config.nightSwitchGuideB)
        {
            SwitchDayNight(DUST_NIGHT);
        }
        else if (stage == config.duskSwitchGuideC)
        {
            Play((0, AUTO), (DawnDelay, DAWN_TO_DAY));
        }
        else if (stage == config.normalSwitchGuideD)
        {
            BlendIntoNow();
        }
        else if (stage > config.normalSwitchGuideD)
        {
            StopLighting();
        }
    }

    /// <summary>The city goes back to its real place, and what the player has not explored himself under the fog.</summary>
    public void RecoverCityPos()
    {
        if (!Progress.IsChangeCityPos())
            return;

        Proxy<PlayerProxy>().RecoverCityPos(Progress.GetCityPos());
        Progress.SetCityPosStatus(false);
        // Otherwise a later OnFogLoaded would open fog around the real place and replace the
        // stored list.
        m_isMoved = false;
        var scouts = Proxy<ScoutProxy>();
        foreach (var (x, y) in Progress.GetNeedHideFogList())
        {
            if (scouts.IsFogTileOpen(PosHelper.TileToFogIndex(x, y)))
                continue;

            Fog?.DelayChangePixels(x, y);
            FogOfWar.CloseFog(x, y);
        }

        Fog?.ApplyChangePixels();
        Notify(CmdConstant.ChangeRolePosGuide);
    }

    private void MoveCity()
    {
        var (player, city) = (Proxy<PlayerProxy>(), Progress.GetGuideCityPos());
        // Must come before ChangeCityPos, because RecoverCityPos needs the real position and
        // CastlePos then gives the guide's place.
        Progress.SetCityPos(player.CastlePos);
        player.ChangeCityPos((long)city.X, (long)city.Y);
        m_isMoved = true;
        var place = PosHelper.ServerUnitToClientUnit(player.CastlePos).XZ();
        Proxy<CityBuildingProxy>().MyCityObjData?.SetPos(place);
        OtherCities.Settle(player.MyCityEntityId, place);
    }

    /// <summary>Whichever comes last does it: the guide's start or the fog.</summary>
    private void ForceOpenFog()
    {
        if (!m_isMoved || !m_fogIsInitFinish)
            return;

        var city = PosHelper.ServerUnitToClientUnit(Proxy<PlayerProxy>().CastlePos);
        var (tileX, tileY) = PosHelper.WorldPosToTile(city.X, city.Z);
        var opened = new List<(int X, int Y)>();
        // Covers 7 by 7 tiles: with the city on tile 10, x runs from 7 to 13.
        for (var x = tileX - FogReach; x <= tileX + FogReach; x++)
        {
            for (var y = tileY - FogReach; y <= tileY + FogReach; y++)
            {
                // Tiles that are open already stay out of the list, so RecoverCityPos does not
                // close them.
                if (!FogOfWar.HasFogAt(x, y))
                    continue;

                opened.Add((x, y));
                Fog?.DelayChangePixels(x, y);
                FogOfWar.OpenFog(x, y);
            }
        }

        Fog?.ApplyChangePixels();
        Progress.SetNeedHideFogList(opened);
    }

    /// <summary>Leads from the guide's light to that of the world's time.</summary>
    private void BlendIntoNow()
    {
        // The single switch for 3 or 4 does not go through Play, so a timer left from an earlier
        // sequence could still change the light after it. An index without a case, or a missing
        // mediator, sends no new phase.
        StopLighting();
        switch (FindMediator<GameEventGlobalMediator>()?.GetCurrLightIndex())
        {
            case 0 or 7:
                Play((0, DAY_TO_DUST), (PhaseSeconds, DUST_NIGHT), (2 * PhaseSeconds, AUTO));
                break;
            case 3 or 4:
                SwitchDayNight(DAY_TO_DUST);
                break;
            case 5 or 6:
                Play((0, DAY_TO_DUST), (PhaseSeconds, DUST_NIGHT));
                break;
        }
    }

    /// <summary>
    /// Seconds count from this call, not from the previous step: 0, 2 and 4 give changes two
    /// seconds apart. Later steps are kept in m_sequence so that StopLighting can cancel them.
    /// </summary>
    private void Play(params ReadOnlySpan<(double Seconds, DayNightSwitch Phase)> steps)
    {
        StopLighting();
        foreach (var (seconds, phase) in steps)
        {
            if (seconds == 0)
                SwitchDayNight(phase);
            else
                m_sequence.Add(Timer.Start(seconds, () => SwitchDayNight(phase)));
        }
    }
}
