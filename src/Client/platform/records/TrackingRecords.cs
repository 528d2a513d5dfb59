// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Tells the server which milestones are reached, one bit each.</summary>
public static class TrackingRecords
{
    extension(EventTrackingCMD)
    {
        public static void SendSproto(long mask) =>
            AppFacade.GetInstance().SendSproto(new Role_UpdateEventTrancking.request { eventTrancking = mask });
    }
}
