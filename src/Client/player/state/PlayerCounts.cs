/*
 * Holds the player's totals as last given by the server. Take overwrites the whole set from the
 * base notice and tells nobody, while Set changes a single number and, for power and extra
 * training, tells listeners. The properties have open setters, so code that assigns one directly
 * skips those notices.
 */
using Protomsg;
using static Protomsg.PlayerAttributeType;

namespace Client;

/// <summary>The numbers that the server counts for the player.</summary>
internal sealed class PlayerCounts
{
    public long Power { get; set; }

    public long Kills { get; set; }

    public long Gatherings { get; set; }

    public long Scoutings { get; set; }

    /// <summary>Helps given to allies, and resources sent to them.</summary>
    public long Helps { get; set; }

    /// <summary>
    /// Kept apart from Helps; neither number includes the other.
    /// </summary>
    public long ResourceHelps { get; set; }

    /// <summary>Extra troops in each of the next <see cref="ExtraTrainings"/>.</summary>
    public long ExtraTroops { get; set; }

    /// <summary>
    /// With ExtraTroops at 200 and this at 3, three more trainings may each take 200 extra. Nothing
    /// here counts it down; a new value has to be set.
    /// </summary>
    public long ExtraTrainings { get; set; }

    public bool HasContestReward { get; set; }

    /// <summary>
    /// Replaces every count, so a field that the message leaves at 0 resets its count to 0.
    /// </summary>
    public void Take(MsgGS2CLPlayerBaseNotice msg)
    {
        Power = (long)msg.Power;
        Kills = (long)msg.KillCount;
        Gatherings = (long)msg.CollectionCount;
        Scoutings = (long)msg.ScoutCount;
        Helps = (long)msg.HelpCount;
        ResourceHelps = (long)msg.ResHelpCount;
        ExtraTroops = msg.ExternTrainCounts;
        ExtraTrainings = msg.ExternTrainPlies;
        HasContestReward = msg.ActivityCommand5Reward == 1;
    }

    public void Set(PlayerAttributeType type, long value)
    {
        // A type without a case changes nothing and raises no error.
        switch (type)
        {
            case KPlayerAttrPower:
                // Stored before the notice, so that listeners read the new value. An unchanged
                // value is announced too.
                Power = value;
                Notify(CmdConstant.UpdatePlayerPower);
                break;
            case KPlayerAttrExternTrainCounts:
                ExtraTroops = value;
                Notify(CmdConstant.AddTroopsCapacityChange);
                break;
            case KPlayerAttrExternTrainPlies:
                ExtraTrainings = value;
                // The same notice as for ExtraTroops, since both decide the capacity.
                Notify(CmdConstant.AddTroopsCapacityChange);
                break;
            case KPlayerAttrActivityCommand5Reward:
                // Just 1 counts as true; 0 or 2 gives false, as in Take.
                HasContestReward = value == 1;
                break;
            case KPlayerAttrKillCount:
                Kills = value;
                break;
            case KPlayerAttrCollectionCount:
                Gatherings = value;
                break;
            case KPlayerAttrHelpCount:
                Helps = value;
                break;
            case KPlayerAttrResHelpCount:
                ResourceHelps = value;
                break;
            case KPlayerAttrScoutCount:
                Scoutings = value;
                break;
        }
    }
}
