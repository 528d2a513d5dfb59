/*
 * Holds the garrison's state as the server last told it and notifies on changes. Ask only sends a
 * request; the heroes change here when a notice reaches Take.
 */
using Protomsg;

namespace Client;

/// <summary>The heroes on the city's wall, 0 for none, and its watchtower.</summary>
internal sealed class Garrison
{
    public long MainHero { get; set; }

    public long DeputyHero { get; set; }

    public long TowerHp { get; set; }

    public void Take(MsgGS2CLCityWallHeroNotice notice)
    {
        // The assignment inside the argument is done before Notify runs, so listeners already read
        // the new hero. An unchanged id notifies nobody.
        if (notice.MainHeroId != MainHero)
            Notify(CmdConstant.MainHeroIdChange, MainHero = notice.MainHeroId);
        if (notice.SecondHeroId != DeputyHero)
            Notify(CmdConstant.DeputyHeroIdChange, DeputyHero = notice.SecondHeroId);
    }

    /// <summary>0 keeps the hero who is there.</summary>
    public void Ask(long mainHero, long deputyHero) => Send(new MsgCL2GSSelectGarrisonHeroRequest
    {
        MainHeroId = (uint)(mainHero != 0 ? mainHero : MainHero),
        SecondHeroId = (uint)(deputyHero != 0 ? deputyHero : DeputyHero),
    });

    public void SetTowerHp(long hitPoints)
    {
        if (hitPoints == TowerHp)
            return;

        // Stored first, as the notification carries no value and listeners have to read it here.
        TowerHp = hitPoints;
        Notify(CmdConstant.GuardTowerHpChange);
    }
}
