using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>One request on its way through the world. What it wants to send is held back until its changes are committed.</summary>
internal sealed class Turn(World world, Link link)
{
    private readonly DateTimeOffset _time = world.Clock.GetUtcNow();
    private readonly List<IMessage> _before = [];
    private readonly List<IMessage> _after = [];
    private Action? _committed;
    private Player? _player;
    private Player? _playerAsLoaded;

    public World World => world;

    public Link Link => link;

    public SQLiteConnection Db => world.Db;

    public TableSet Tables => world.Tables;

    /// <summary>Unix seconds; the same throughout the request.</summary>
    public long Now => _time.ToUnixTimeSeconds();

    public long NowMilliseconds => _time.ToUnixTimeMilliseconds();

    /// <summary>The connection's player, whatever ids the request names. Changes are saved, and changed attributes pushed.</summary>
    public Player Player
    {
        get
        {
            _playerAsLoaded ??= Db.Get<Player>(link.PlayerId);
            return _player ??= _playerAsLoaded with { };
        }
    }

    /// <summary>Sends a notice before the reply.</summary>
    public void Push(IMessage notice) => _before.Add(notice);

    /// <summary>Sends a notice after the reply.</summary>
    public void Then(IMessage notice) => _after.Add(notice);

    /// <summary>For changes outside the database, which a refusal could not undo.</summary>
    public void OnCommitted(Action change) => _committed += change;

    /// <summary>The last step inside the transaction.</summary>
    public void Save()
    {
        if (_player == _playerAsLoaded)
            return;

        Db.Update(_player);
        if (PlayerNotices.ChangedAttributes(_playerAsLoaded!, _player!) is { Attributes.Count: > 0 } notice)
            _before.Insert(0, notice);
    }

    /// <summary>The step after the commit.</summary>
    public void Answer(IMessage? reply)
    {
        _committed?.Invoke();
        _before.ForEach(link.Send);
        if (reply != null)
            link.Send(reply);
        _after.ForEach(link.Send);
    }
}
