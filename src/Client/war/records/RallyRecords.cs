// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The requests about rallies.</summary>
public static class RallyRecords
{
    extension(RallyTroopsProxy rallies)
    {
        // The soldiers pass through ChosenSoldiers, and rallyTimes carries the index of a waiting
        // time, not a duration.
        public void SendLaunchRally(RallyTroopsData march) => AppFacade.GetInstance().SendSproto(new Rally_LaunchRally.request
        {
            mainHeroId = march.mainHeroId,
            deputyHeroId = march.viceId,
            soldiers = ChosenSoldiers(march),
            targetIndex = march.targetIndext,
            rallyTimes = march.rallyTimes,
        });

        public void SendJoinRally(RallyTroopsData march) => AppFacade.GetInstance().SendSproto(new Rally_JoinRally.request
        {
            mainHeroId = march.mainHeroId,
            deputyHeroId = march.viceId,
            soldiers = ChosenSoldiers(march),
            joinRid = march.joinRid,
        });

        // Passes soldierInfo as it stands, so entries with a count of 0 go along, unlike in the
        // launch and join requests.
        public void SendReinforeRally(RallyTroopsData march) => AppFacade.GetInstance().SendSproto(new Rally_ReinforceRally.request
        {
            reinforceObjectIndex = march.reinforceObjectIndex,
            mainHeroId = march.mainHeroId,
            deputyHeroId = march.viceId,
            soldiers = march.soldierInfo,
        });

        // Uses the same request type, but names an army by its index in place of heroes and
        // soldiers.
        public void SendReinforeRallyByArmyIndex(long reinforceObjectIndex, long armyObjectIndex) =>
            AppFacade.GetInstance().SendSproto(
                new Rally_ReinforceRally.request { reinforceObjectIndex = reinforceObjectIndex, armyIndex = armyObjectIndex });
    }

    /// <summary>
    /// Builds a new dictionary under the same keys and leaves the march unchanged: counts of 200
    /// for key 1 and 0 for key 2 give key 1 alone.
    /// </summary>
    private static Dictionary<long, SoldierInfo> ChosenSoldiers(RallyTroopsData march) =>
        march.soldierInfo.Where(entry => entry.Value.num != 0).ToDictionary();
}
