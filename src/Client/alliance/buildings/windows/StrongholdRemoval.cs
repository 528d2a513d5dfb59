/*
 * Guards the removal of a building with a question: the request goes out only from the yes button,
 * while IsAllowed tells a window whether the player holds the right to remove.
 */
namespace Client;

/// <summary>Pulling an alliance's building down, which its officers may.</summary>
internal static class StrongholdRemoval
{
    private const int QuestionText = 732022, YesText = 730154, NoText = 730155;

    public static bool IsAllowed => Proxy<AllianceProxy>().GetSelfRoot(GuildRoot.removeBuild);

    public static void Ask(long objectId) => Alert.CreateAlert(QuestionText)
        .SetRightButton(null, Text(NoText))
        .SetLeftButton(() => Proxy<AllianceProxy>().SendGuildBuildingRemoveRequest(objectId), Text(YesText))
        .SetDestructive().SetSubject((nameof(StrongholdRemoval), objectId))
        .Show();
}
