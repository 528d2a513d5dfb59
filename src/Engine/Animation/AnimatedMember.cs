/*
 * Turns a member's name into a cached writer that sets the member from a track at a given time.
 * Find picks the writer by the member's type: Blended takes numbers through a Vector4 and back,
 * Stepped parses key texts once and then picks a value by time. Both build on Typed, whose getter
 * and setter are emitted when the writer is made. A caller finds the writer, prepares the track
 * with it and only then writes. Writers hold no target and no track, so one can serve many
 * objects.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// Writes tracks into one field or property of one class, without boxing. A value that is there already is not written, so a held pose
/// dirties nothing.
/// </summary>
internal abstract class AnimatedMember
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;

    /// <summary>
    /// The key holds the name as spelled, so two spellings of one member get a writer each. A
    /// failed search is not stored, as Create throws first.
    /// </summary>
    private static readonly Dictionary<(Type, string), AnimatedMember> s_known = [];

    /// <exception cref="FormatException">The class has no such member.</exception>
    public static AnimatedMember Find(Type type, string name)
    {
        if (!s_known.TryGetValue((type, name), out var member))
            s_known[(type, name)] = member = Create(type, name);
        return member;
    }

    /// <summary>Comes before a track is written.</summary>
    /// <exception cref="FormatException">Its keys do not suit the member.</exception>
    public abstract void Prepare(Track track);

    public abstract void Write(object target, Track track, float time);

    private static AnimatedMember Create(Type type, string name)
    {
        // Case does not matter in the name, and the first match decides: if it is a readonly field
        // or a property without getter or setter, the search fails.
        var (info, valueType) = type.GetMember(name, MemberTypes.Field | MemberTypes.Property, Members).FirstOrDefault() switch
        {
            FieldInfo { IsInitOnly: false } field => (field, field.FieldType),
            PropertyInfo { CanRead: true, CanWrite: true } property => ((MemberInfo)property, property.PropertyType),
            _ => throw new FormatException($"{type.Name} has no settable member '{name}'."),
        };

        if (valueType == typeof(float))
            return new Blended<float>(info, value => new Vector4(value), vector => vector.X);
        if (valueType == typeof(double))
            return new Blended<double>(info, value => new Vector4((float)value), vector => vector.X);
        if (valueType == typeof(int))
            return new Blended<int>(info, value => new Vector4(value), vector => Mathf.RoundToInt(vector.X));
        if (valueType == typeof(Vector2))
            return new Blended<Vector2>(info, value => value.AsVector4(), vector => vector.AsVector2());
        if (valueType == typeof(Vector3))
            return new Blended<Vector3>(info, value => value.AsVector4(), vector => vector.AsVector3());
        if (valueType == typeof(Vector4))
            return new Blended<Vector4>(info, value => value, vector => vector);
        if (valueType == typeof(Color))
            return new Blended<Color>(info, value => value.ToVector(), Color.FromVector);
        if (valueType == typeof(bool))
            return new Stepped<bool>(info, bool.Parse);
        if (valueType == typeof(string))
            return new Stepped<string>(info, text => text);
        // The text "none" stands for no sprite; other texts are looked up as assets when the track
        // is prepared, not on each write.
        if (valueType == typeof(Sprite))
            return new Stepped<Sprite?>(info, text => text == "none" ? null : Assets.Get<Sprite>(text));
        throw new FormatException($"{type.Name}.{name} is a {valueType.Name}, which cannot be animated.");
    }

    /// <summary>Makes a getter or setter. Emitted directly, since expression trees would stall the first window that animates.</summary>
    private static TDelegate Access<TDelegate>(MemberInfo info, Type valueType, bool writes) where TDelegate : Delegate
    {
        Type[] parameters = writes ? [typeof(object), valueType] : [typeof(object)];
        // Visibility checks are skipped, so a public property with a private setter can be written
        // too.
        var method = new DynamicMethod(info.Name, writes ? null : valueType, parameters, restrictedSkipVisibility: true);
        var code = method.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        // The delegates take any object; the cast is to the declaring class, which may be a base
        // of the target's.
        code.Emit(OpCodes.Castclass, info.DeclaringType!);
        if (writes)
            code.Emit(OpCodes.Ldarg_1);
        if (info is PropertyInfo property)
            code.Emit(OpCodes.Callvirt, writes ? property.SetMethod! : property.GetMethod!);
        else
            code.Emit(writes ? OpCodes.Stfld : OpCodes.Ldfld, (FieldInfo)info);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<TDelegate>();
    }

    private abstract class Typed<T>(MemberInfo info) : AnimatedMember
    {
        private readonly Action<object, T> _set = Access<Action<object, T>>(info, typeof(T), writes: true);

        protected Func<object, T> Get { get; } = Access<Func<object, T>>(info, typeof(T), writes: false);

        protected void Set(object target, T value)
        {
            // Compares with what the member holds now, not with the last value written, so a
            // change made elsewhere is overwritten at the next write.
            if (!EqualityComparer<T>.Default.Equals(Get(target), value))
                _set(target, value);
        }
    }

    private sealed class Blended<T>(MemberInfo info, Func<T, Vector4> toVector, Func<Vector4, T> fromVector) : Typed<T>(info)
    {
        public override void Prepare(Track track)
        {
            if (track.Numbers is null)
                throw new FormatException("The keys must be numbers or colours.");
        }

        public override void Write(object target, Track track, float time)
        {
            var value = track.Numbers!.Evaluate(time);
            // A track for one channel has its number in X and keeps the rest of the member:
            // channel 1 at 3 turns a Vector2 of (5, 7) into (5, 3).
            if (track.Channel >= 0)
                value = toVector(Get(target)).WithElement(track.Channel, value.X);
            Set(target, fromVector(value));
        }
    }

    private sealed class Stepped<T>(MemberInfo info, Func<string, T> parse) : Typed<T>(info)
    {
        public override void Prepare(Track track)
        {
            // The values stay on the track, so its texts are parsed again only if the array there
            // is of another type.
            if (track.Values is not T[])
                track.Values = track.Keys.Select(key => parse(key.Value)).ToArray();
        }

        /// <summary>
        /// There is one value per key in the same order, so a key's index also finds its value.
        /// </summary>
        public override void Write(object target, Track track, float time) =>
            Set(target, ((T[])track.Values!)[KeyText.IndexAt(track.Keys, time)]);
    }
}
