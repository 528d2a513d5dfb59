// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>The search for players to invite, and the soldiers of records.</summary>
public static class AllianceRecords
{
    extension(AllianceProxy alliance)
    {
        public void SendSearchPlayers(string name) => AppFacade.GetInstance().SendSproto(new Role_QueryRoleByParam.request { param = name });
    }

    extension(AllianceGarrison)
    {
        public static long CountSoldiers(Dictionary<long, SoldierInfo>? soldiers) => soldiers?.Values.Sum(soldier => soldier.num) ?? 0;
    }
}
