/*
 * Starts a game with a new player and gives the derived tests short ways to feed it. Receive
 * publishes a message straight to the client, so the local server knows nothing of it, and Change
 * wraps attributes into such a message. Gm works the other way round: it runs commands on the
 * server, whose news then reaches the client.
 */
using Google.Protobuf;
using Protomsg;
using Server;

namespace Client.Tests;

/// <summary>A new player on the main screen, to whom a test hands the server's messages.</summary>
public abstract class PlayerTest : LoginTest
{
    protected PlayerTest()
    {
        StartInGame();
        Driver.Pause(0.5);
    }

    /// <summary>
    /// Looked up at each use, because a reload replaces the proxy and a kept reference would show
    /// the old player.
    /// </summary>
    protected static PlayerProxy Player => Facade.RetrieveProxy<PlayerProxy>()!;

    protected static void Receive(IMessage message) => ProtobufAp.Publish(message);

    /// <summary>
    /// All attributes travel in one notice, in the order given, so a test can see how the client
    /// treats them together.
    /// </summary>
    protected static void Change(params PlayerAttribute[] attributes) =>
        Receive(new MsgGS2CLPlayerAttributeNotice { Attributes = { attributes } });

    protected static PlayerAttribute Attribute(PlayerAttributeType type, long value) => new() { Type = (uint)type, Value = (ulong)value };

    protected static PlayerAttribute Currency(EnumCurrencyType currency, long value) =>
        new() { Type = (uint)PlayerAttributeType.KPlayerAttrCurrency, SubType = (uint)currency, Value = (ulong)value };

    /// <summary>Puts an object on the map.</summary>
    protected static T Put<T>(T data) where T : LandObjDataBase
    {
        Shortcuts.Proxy<LandObjNodeProxy>().AddNode(data.objectId, new Node(data));
        return data;
    }

    protected void Gm(params string[] lines)
    {
        // TrueForAll serves as a loop that also yields the value Run needs. Returning true for
        // each line keeps it going to the last.
        LocalServer.Run(turn => Array.TrueForAll(lines, line =>
        {
            GmCommands.Run(turn, turn.PlayerOf(Player.Rid), line);
            return true;
        }));
        Driver.Pause(1);
    }

    private sealed class Node(LandObjDataBase data) : LandObjNodeBase(data);
}
