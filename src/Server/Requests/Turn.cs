using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>
/// One step of the world: a request, a due event or a computer player's move. What it sends is held back until its commit.
/// </summary>
internal sealed class Turn
{
    private readonly Link? _link;
    private readonly long? _eventSequence;
    private readonly Dictionary<long, (Player AsLoaded, Player Current)> _players = [];
    private readonly HashSet<Player> _powerChanged = new(ReferenceEqualityComparer.Instance);
    private readonly List<(long PlayerId, IMessage Notice)> _pushes = [];
    private readonly Dictionary<(Type, long), KeyedRow?> _rows = [];
    private readonly List<IMessage> _after = [];
    private Action? _committed;

    /// <summary>A turn at the present time, for a request or for the world itself.</summary>
    public Turn(World world, Link? link = null) => (World, _link, NowMilliseconds) = (world, link, world.NowMilliseconds);

    public Turn(World world, DueEvent due) => (World, _eventSequence, NowMilliseconds) = (world, due.Sequence, due.Time * 1000);

    public World World { get; }

    public Link Link => _link ?? throw new InvalidOperationException("This turn serves no request.");

    public SQLiteConnection Db => World.Db;

    public TableSet Tables => World.Tables;

    /// <summary>World time in Unix seconds; the same throughout the turn.</summary>
    public long Now => NowMilliseconds / 1000;

    public long NowMilliseconds { get; }

    /// <summary>
    /// The players who are there to see what happens. While a computer sleeps, nobody is: what fell due then runs when it wakes.
    /// </summary>
    public List<Player> People => Now < World.Time.AwakeSince ? [] : [.. World.Playing.Select(link => PlayerOf(link.PlayerId)).Distinct()];

    /// <summary>
    /// The connection's player, whatever ids the request names. Only handlers use it: rules take their player as an argument.
    /// </summary>
    public Player Player => PlayerOf(Link.PlayerId);

    /// <summary>Follow from the world's seed and from the event or the number of the throw, so a world repeats itself.</summary>
    public Random Dice =>
        field ??= new Random(Mix(Kingdom.Of(this).Seed, _eventSequence ?? -Kingdom.Change(this, kingdom => ++kingdom.Throws)));

    public MapNews News { get; } = new();

    /// <summary>What has been raised so far.</summary>
    public List<(long PlayerId, Deed Deed)> Deeds { get; } = [];

    /// <summary>The turn's one copy of a player. Changes are saved, and changed attributes pushed. Refuses an unknown id.</summary>
    public Player PlayerOf(long id)
    {
        if (_players.TryGetValue(id, out var known))
            return known.Current;

        var loaded = World.Rows.Find<Player>(id) ?? throw new Refusal(ErrorCode.KEcgeneralNotFoundPlayer);
        return (_players[id] = (loaded, loaded with { })).Current;
    }

    public List<T> RowsOf<T>(Player player) where T : PlayerRow, new() => World.Rows.Where<T>(nameof(PlayerRow.PlayerId), player.Id);

    /// <summary>The turn's one copy of a row, or null. A change is saved by <see cref="Save"/>.</summary>
    public T? Find<T>(long id)
        where T : KeyedRow, new() =>
        (T?)(_rows.TryGetValue((typeof(T), id), out var row) ? row : _rows[(typeof(T), id)] = World.Rows.Find<T>(id));

    /// <summary>The turn's copies of all rows that a query finds. It has to select them whole.</summary>
    public List<T> Query<T>(string query, params object[] arguments)
        where T : KeyedRow, new() =>
        Db.Query<T>(query, arguments).ConvertAll(Known);

    /// <summary>The turn's copies of all rows with this value, in the order of their keys.</summary>
    public List<T> FindAll<T>(string column, long value)
        where T : KeyedRow, new() =>
        World.Rows.Where<T>(column, value).ConvertAll(Known);

    /// <summary>Adds or changes a row. A keyed one is the turn's copy from then on.</summary>
    /// <param name="row">Must still be stored if the database has numbered it, or nothing is saved.</param>
    /// <param name="isGone">Deletes the row: it has become empty, or is not wanted any more.</param>
    public T Save<T>(T row, bool isGone = false)
        where T : notnull
    {
        if (isGone)
        {
            Drop(row);
            return row;
        }

        if (row is Entity entity)
            Entities.Complete(this, entity);
        if (row is KeyedRow keyed)
            Keep(keyed);

        // Rows that the database numbers have no number yet when they are new.
        var table = Db.GetMapping(row.GetType());
        _ = !table.HasAutoIncPK ? Db.InsertOrReplace(row) : table.PK.GetValue(row) is 0L ? Db.Insert(row) : Db.Update(row);
        return row;
    }

    public void Drop(object row)
    {
        Db.Delete(row);
        if (row is KeyedRow keyed)
            _rows[(row.GetType(), keyed.Id)] = null;
    }

    /// <summary>Has the player's power added up again when the turn is saved.</summary>
    public void PowerChanged(Player player) => _powerChanged.Add(player);

    /// <summary>Says that an entity has come, changed or gone. Whoever views it is told.</summary>
    public void Touch(long entityId) => News.Touched.Add(entityId);

    /// <summary>The same for all that bears a player's name and alliance: what he has on the map, and the mines where he gathers.</summary>
    public void ShowOwner(Player player)
    {
        News.Touched.UnionWith(MapViews.OwnedBy(this, player).Select(entity => entity.Id));
        News.Touched.UnionWith(Gathering.PlacesOf(this, player).Select(mine => mine.Id));
    }

    /// <summary>Sends a notice to a player before the reply; to nobody, if the player is away.</summary>
    public void Push(Player player, IMessage notice) => _pushes.Add((player.Id, notice));

    public void PushToAlliance(long allianceId, IMessage notice)
    {
        foreach (var link in World.Playing.Where(link => allianceId != 0 && PlayerOf(link.PlayerId).AllianceId == allianceId))
            _pushes.Add((link.PlayerId, notice));
    }

    /// <summary>Sends a notice to the request's connection after the reply.</summary>
    public void Then(IMessage notice) => _after.Add(notice);

    /// <summary>For changes outside the database, which a refusal could not undo.</summary>
    public void OnCommitted(Action change) => _committed += change;

    /// <summary>The last step inside the transaction.</summary>
    public void Finish()
    {
        // Reaching a power is a deed, whose reward can change the power again.
        while (_powerChanged.FirstOrDefault() is { } player)
        {
            _powerChanged.Remove(player);
            var (before, power) = (player.Power, PlayerHooks.PowerOf(this, player));
            var gain = player.TakePower(power);
            if (power != before)
                this.Raise(player, new Deed(DeedKind.ReachedPower, power, Detail: gain));
        }

        foreach (var (before, after) in _players.Values.Where(copies => copies.AsLoaded != copies.Current))
        {
            Db.Update(after);
            if (PlayerNotices.ChangedAttributes(before, after) is { Attributes.Count: > 0 } notice)
            {
                // Whatever else the turn has to tell comes from the player's new state. Who leaves an alliance still hears its last news, and
                // would take them for those of one that he is in.
                var hasLeft = before.AllianceId != 0 && after.AllianceId == 0;
                _pushes.Insert(hasLeft ? _pushes.Count : 0, (after.Id, notice));
            }

            if (before.Name != after.Name)
                ShowOwner(after);
            else if (Castles.LooksDifferent(before, after))
                Touch(after.CastleEntityId);
        }
    }

    /// <summary>The step after the commit.</summary>
    public void Deliver(IMessage? reply = null)
    {
        foreach (var (playerId, notice) in _pushes)
        {
            foreach (var link in World.Playing.Where(link => link.PlayerId == playerId))
                link.Send(notice);
        }

        if (!News.IsEmpty)
            MapViews.Tell(World, News);
        _committed?.Invoke();
        if (reply != null)
            Link.Send(reply);
        _after.ForEach(notice => Link.Send(notice));
    }

    private T Known<T>(T row) where T : KeyedRow => (T)(_rows.GetValueOrDefault((typeof(T), row.Id)) ?? Keep(row));

    private KeyedRow Keep(KeyedRow row) => _rows[(row.GetType(), row.Id)] = row;

    public static int Mix(long seed, long number) =>
        (int)(((((ulong)seed * 0x9E3779B97F4A7C15) ^ (ulong)number) * 0xBF58476D1CE4E5B9) >> 33);
}
