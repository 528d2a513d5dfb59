using System.Runtime.CompilerServices;

namespace Engine;

public sealed partial class SceneObject
{
    private Place _place = new() { Stale = Staleness.All };
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Vector3? _localAngles;
    private Matrix4x4 _world;

    /// <summary>Most changes are moves, after which only the last row of the world matrix has to be worked out.</summary>
    private enum Staleness : byte
    {
        None,
        Position,
        All,
    }

    public Vector3 LocalPosition
    {
        get => _place.Position;

        // Inlined down to the last call, so that a loop which moves thousands waits for many of them to come from memory at once.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        set
        {
            if (_place.Position == value)
                return;
            _place.Position = value;
            LocalChanged(Staleness.Position);
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value)
                return;
            _localRotation = value;
            _localAngles = null;
            LocalChanged();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value)
                return;
            _localScale = value;
            LocalChanged();
        }
    }

    /// <summary>The local rotation in degrees about z, then x, then y. What was set reads back as it was given.</summary>
    public Vector3 LocalAngles
    {
        get => _localAngles ?? Rotations.ToAngles(_localRotation);
        set
        {
            LocalRotation = Rotations.FromAngles(value);
            _localAngles = value;
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        set => LocalPosition = Parent == null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? _localRotation : Parent.Rotation * _localRotation;
        set => LocalRotation = Parent == null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The world rotation in degrees, each from 0 to 360.</summary>
    public Vector3 Angles
    {
        get => Rotations.ToAngles(Rotation);
        set => Rotation = Rotations.FromAngles(value);
    }

    /// <summary>The product of the scales down to this object; exact unless a rotated child lies under an uneven scale.</summary>
    public Vector3 WorldScale => Parent == null ? _localScale : Parent.WorldScale * _localScale;

    /// <summary>Where its +z points in the world. Setting a zero vector changes nothing.</summary>
    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = value == Vector3.Zero ? Rotation : Rotations.Look(value);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (_place.Stale != Staleness.None)
                ComputeWorld();
            return ref _world;
        }
    }

    /// <summary>All zero, so that every point maps to the origin, if a scale is 0.</summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : default;

    internal ITransformWatcher? Watcher { get => _place.Watcher; set => _place.Watcher = value; }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 InverseTransformDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>Turns it by degrees about its own axes, or about the world's.</summary>
    public void Rotate(Vector3 angles, bool inWorld = false)
    {
        if (inWorld)
            Rotation = Quaternion.Normalize(Rotations.FromAngles(angles) * Rotation);
        else
            LocalRotation = Quaternion.Normalize(_localRotation * Rotations.FromAngles(angles));
    }

    private void PlaceInWorld(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var outer = Parent?.WorldScale ?? Vector3.One;
        Position = position;
        Rotation = rotation;
        if (outer.X * outer.Y * outer.Z != 0)
            LocalScale = scale / outer;

        // The same local position can mean another anchored one under the new parent.
        Watcher?.LocalChanged();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void LocalChanged(Staleness change = Staleness.All)
    {
        if (Watcher == null && _place.Children == null)
        {
            _place.Stale = change > _place.Stale ? change : _place.Stale;
            return;
        }

        InvalidateWorld(change);
        Watcher?.LocalChanged();
    }

    private void InvalidateWorld(Staleness change = Staleness.All)
    {
        if (_place.Stale >= change)
            return;
        var wasFresh = _place.Stale == Staleness.None;
        _place.Stale = change;
        if (wasFresh)
            Watcher?.WorldInvalidated();
        if (_place.StaleBelow < change)
        {
            ForgetAsked();
            _place.StaleBelow = change;
            foreach (var child in ChildSpan)
                child.InvalidateWorld(change);
            return;
        }

        for (var asked = TakeAsked(); asked != null;)
        {
            var next = asked.LeaveChain();
            asked.InvalidateWorld(change);
            asked = next;
            _place.StaleBelow = change;
        }
    }

    private void ComputeWorld()
    {
        if (_place.Stale == Staleness.All)
            ComputeAxes();
        _world.W = Parent == null ? new Vector4(_place.Position, 1) : Vector4.Transform(_place.Position, Parent.LocalToWorld);
        _place.Stale = Staleness.None;
        if (_place.NextAsked == null && Parent is { } parent && parent._place.StaleBelow != Staleness.None)
            (_place.NextAsked, parent._place.Asked) = (parent._place.Asked ?? this, this);
    }

    /// <summary>From now on the next move tells all children.</summary>
    private void ForgetAsked()
    {
        for (var asked = TakeAsked(); asked != null; asked = asked.LeaveChain())
        {
        }

        _place.StaleBelow = Staleness.None;
    }

    private SceneObject? TakeAsked()
    {
        var first = _place.Asked;
        _place.Asked = null;
        return first;
    }

    /// <returns>The next in the chain.</returns>
    private SceneObject? LeaveChain()
    {
        var next = _place.NextAsked;
        _place.NextAsked = null;
        return next == this ? null : next;
    }

    private void ComputeAxes()
    {
        var local = Matrix4x4.CreateScale(_localScale);
        if (!_localRotation.IsIdentity)
            local *= Matrix4x4.CreateFromQuaternion(_localRotation);
        _world = Parent == null ? local : local * Parent.LocalToWorld;
    }

    /// <summary>
    /// All that a move touches, side by side in memory: moving thousands is bound by the cache lines that must be fetched.
    /// </summary>
    private struct Place
    {
        public SceneObject? Parent;
        public List<SceneObject>? Children;
        public ITransformWatcher? Watcher;

        /// <summary>The first of the children that somebody has asked for since all were told of a move.</summary>
        public SceneObject? Asked;

        /// <summary>The next of these among its siblings. The last has itself here, and whoever is not among them nothing.</summary>
        public SceneObject? NextAsked;
        public Vector3 Position;

        /// <summary>Whatever is stale in an object's matrix is stale in those of all its descendants too.</summary>
        public Staleness Stale;

        /// <summary>
        /// All children but those that were asked for are at least as stale as this: the figures of a crowd that is drawn as one need not be
        /// told of its next step.
        /// </summary>
        public Staleness StaleBelow;
    }
}
