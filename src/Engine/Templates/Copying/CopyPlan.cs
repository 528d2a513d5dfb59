/*
 * Generates for a component or record class one IL method that carries state from a source object
 * to a target. For hands out the cached plan of a type, Include adds a member that templates set
 * and drops the compiled method, and Copy compiles on first use and then runs the result. Compile
 * chooses setters and fields, while CopyRules tells from a value's type whether it is assigned as
 * it stands or passed to the Copier given by the caller. Plans live in a plain static dictionary
 * without a lock, so calls must not overlap on several threads.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>What a copy takes over from one class of component or record, compiled into a method.</summary>
internal sealed class CopyPlan
{
    private static readonly Dictionary<Type, CopyPlan> s_plans = [];
    /// <summary>
    /// GetMethod without flags finds a public method by name alone, so Clone must stay public and
    /// without overloads.
    /// </summary>
    private static readonly MethodInfo s_cloneMethod = typeof(Copier).GetMethod(nameof(Copier.Clone))!;
    private static readonly MethodInfo s_sameMethod =
        typeof(CopyPlan).GetMethod(nameof(Same), BindingFlags.Static | BindingFlags.NonPublic)!;

    /// <summary>Compiled methods that have had their day. Windows programs die under Wine when the runtime frees one.</summary>
    private static readonly List<Delegate> s_outdated = [];

    private readonly Type _type;
    /// <summary>
    /// Setters are emitted in the order of this list, so the order of Include calls is the order in
    /// which they run.
    /// </summary>
    private readonly List<Member> _setByTemplates = [];
    private Action<object, object, Copier>? _copy;

    private CopyPlan(Type type) => _type = type;

    public static CopyPlan For(Type type) => s_plans.TryGetValue(type, out var plan) ? plan : s_plans[type] = new CopyPlan(type);

    /// <summary>Whatever a template sets must reach its copies, also where the rules for fields would leave it behind.</summary>
    public void Include(Member member)
    {
        // An engine property without a field, such as a rectangle's width, is only another view of values that are copied anyway.
        var isDerived = member.Field == null && member.Property!.DeclaringType!.Assembly == typeof(CopyPlan).Assembly;
        // A repeated member returns here, which keeps the compiled method instead of compiling
        // again for nothing.
        if (isDerived || _setByTemplates.Contains(member))
            return;

        _setByTemplates.Add(member);
        if (_copy != null)
            s_outdated.Add(_copy);
        // The next Copy compiles again and then sees the new member.
        _copy = null;
    }

    public void Copy(object source, object target, Copier copier) => (_copy ??= Compile())(source, target, copier);

    private Action<object, object, Copier> Compile()
    {
        // Owning the method by the type and skipping visibility checks lets the code reach private
        // fields and setters. The object arguments are used without a cast, so source and target
        // must really be of this type.
        var method = new DynamicMethod($"Copy{_type.Name}", null, [typeof(object), typeof(object), typeof(Copier)], _type, true);
        var code = method.GetILGenerator();

        // Setters run first, so that the state they derive is there and the fields have the last word.
        var withSetter = _setByTemplates.Where(HasOwnSetter).ToList();
        foreach (var member in withSetter.Where(member => member.Field != null))
            EmitSetter(code, member);
        foreach (var field in CopiedFields())
            EmitField(code, field);
        // These properties have no field that could be copied, so their setters run last, when the
        // fields they may rest on are filled.
        foreach (var member in withSetter.Where(member => member.Field == null))
            EmitSetter(code, member);

        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object, Copier>>();
    }

    private IEnumerable<FieldInfo> CopiedFields()
    {
        var backing = Member.All(_type)
            .Where(member => member is { CanSet: true, Property: not null, Field: not null })
            .Where(member => !member.Property!.IsDefined(typeof(NotCopiedAttribute)))
            .Select(member => member.Field!);
        var fields = Member.Fields(_type).ToList();
        // The skip rule and NotCopied filter only public and backing fields. Fields marked Copied
        // or set by templates join after the filter and are taken regardless. Distinct keeps a
        // field with several reasons from being emitted twice.
        return fields.Where(field => field.IsPublic).Concat(backing)
            .Where(field => !field.IsDefined(typeof(NotCopiedAttribute)) && CopyRules.Of(field.FieldType) != CopyRule.Skip)
            .Concat(fields.Where(field => field.IsDefined(typeof(CopiedAttribute))))
            .Concat(_setByTemplates.Select(member => member.Field).OfType<FieldInfo>())
            .Distinct();
    }

    /// <summary>
    /// A plain automatic setter only stores its field, which is copied directly. A virtual one
    /// counts even then, because an override may do more.
    /// </summary>
    private static bool HasOwnSetter(Member member) =>
        member is { CanSet: true, Property.SetMethod: { } setter }
        && (setter.IsVirtual || !setter.IsDefined(typeof(System.Runtime.CompilerServices.CompilerGeneratedAttribute)));

    private static void EmitField(ILGenerator code, FieldInfo field)
    {
        // Stfld wants the owner below the value, so the target is pushed first.
        code.Emit(OpCodes.Ldarg_1);
        EmitCloned(code, field.FieldType, () =>
        {
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Ldfld, field);
        });
        code.Emit(OpCodes.Stfld, field);
    }

    private static void EmitSetter(ILGenerator code, Member member)
    {
        var done = code.DefineLabel();
        EmitRead(code, OpCodes.Ldarg_0, member);
        EmitRead(code, OpCodes.Ldarg_1, member);
        // A setter is skipped when the target already holds an equal value, so its side effects
        // run only for a real change.
        code.Emit(OpCodes.Call, s_sameMethod.MakeGenericMethod(member.Type));
        code.Emit(OpCodes.Brtrue, done);
        code.Emit(OpCodes.Ldarg_1);
        EmitCloned(code, member.Type, () => EmitRead(code, OpCodes.Ldarg_0, member));
        code.Emit(OpCodes.Callvirt, member.Property!.SetMethod!);
        code.MarkLabel(done);
    }

    private static void EmitRead(ILGenerator code, OpCode owner, Member member)
    {
        code.Emit(owner);
        // The field is read directly only if it has the member's type; otherwise the getter
        // supplies the type that Same and the setter expect.
        if (member.Field?.FieldType == member.Type)
            code.Emit(OpCodes.Ldfld, member.Field);
        else
            code.Emit(OpCodes.Callvirt, member.Property!.GetMethod!);
    }

    private static void EmitCloned(ILGenerator code, Type type, Action emitValue)
    {
        if (CopyRules.Of(type) == CopyRule.Assign)
        {
            emitValue();
            return;
        }

        // The copier must lie on the stack before the value, which is why the value comes as a
        // callback. Clone works on object, so structs are boxed, and Unbox_Any then unboxes a
        // struct or casts a class.
        code.Emit(OpCodes.Ldarg_2);
        emitValue();
        if (type.IsValueType)
            code.Emit(OpCodes.Box, type);

        code.Emit(OpCodes.Call, s_cloneMethod);
        code.Emit(OpCodes.Unbox_Any, type);
    }

    private static bool Same<T>(T first, T second) => EqualityComparer<T>.Default.Equals(first, second);
}
