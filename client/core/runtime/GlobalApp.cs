using System.Reflection;

namespace Tolvix.Core;

/// <summary>Marks a field that <see cref="GlobalApp.Inject"/> fills with the service of the field's type.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;

/// <summary>
/// The process-wide service locator and the base of the composition root, which says in <see cref="BindingContracts"/>
/// who serves what. Services live as long as the process.
/// </summary>
public abstract class GlobalApp : Component
{
    const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, FieldInfo[]> injectedFields = [];
    static GlobalApp? instance;

    readonly Dictionary<Type, Contract> contracts = [];

    /// <summary>When a service is made: at its first request, or already while binding.</summary>
    public enum Mode { Lazy = 0, NoneLazy = 1 }

    /// <summary>
    /// The app, once its accessor has stored it. Until then nothing resolves, so a <see cref="Mode.NoneLazy"/> factory
    /// can't ask for other services.
    /// </summary>
    public static GlobalApp? I
    {
        get => instance.Exists() ? instance : null;
        protected internal set => instance = value;
    }

    /// <summary>Whether the window has the focus.</summary>
    public static bool IsFocus { get; set; } = true;

    protected abstract void BindingContracts();

    /// <summary>Makes the app on an object that outlives all scenes, and binds its services.</summary>
    public static T Create<T>() where T : GlobalApp, new()
    {
        var root = new SceneObject("$GlobalApp");
        World.Current.Scenes.Persist(root);
        var app = root.Add<T>();
        app.BindingContracts();
        return app;
    }

    /// <summary>Null when nothing serves the type, or before the app is there.</summary>
    public static T Resolve<T>() => Resolve(typeof(T)) is { } service ? (T)service : default!;

    public static object? Resolve(Type? type) =>
        type != null && I is { } app && app.contracts.TryGetValue(type, out var contract) ? contract.Instance : null;

    /// <summary>Fills the fields marked <see cref="InjectAttribute"/>; one that nobody serves keeps its value.</summary>
    public static void Inject(object? target)
    {
        if (target == null) return;
        foreach (var field in FieldsOf(target.GetType()))
            if (Resolve(field.FieldType) is { } service) field.SetValue(target, service);
    }

    /// <summary>The first binding of a type wins; later ones are ignored.</summary>
    protected void Bind<TService, TServer>(Func<TServer> factory, Mode mode = Mode.Lazy) where TServer : TService
    {
        if (contracts.ContainsKey(typeof(TService))) return;
        var contract = new Contract(() => factory());
        if (mode == Mode.NoneLazy) _ = contract.Instance;
        contracts.Add(typeof(TService), contract);
    }

    /// <summary>For factories: a component service on an object of its own below the app.</summary>
    protected T FromNewComponentOnNewObject<T>() where T : Component, new() => new SceneObject(typeof(T).Name, Host).Add<T>();

    /// <summary>For factories: a component service on a copy of an object.</summary>
    protected T FromInstantiate<T>(SceneObject template) where T : Component => template.Clone(Host).Get<T>()!;

    /// <summary>For factories: a component service that a template carries, together with its settings.</summary>
    protected T FromNewComponentOnTemplateResource<T>(string template) where T : Component => Templates.Instantiate(template, Host).Get<T>()!;

    protected override void OnFocus(bool hasFocus) => IsFocus = hasFocus;

    static FieldInfo[] FieldsOf(Type type)
    {
        if (injectedFields.TryGetValue(type, out var known)) return known;
        var fields = new List<FieldInfo>();
        for (var at = type; at != null && at != typeof(Component) && at != typeof(object); at = at.BaseType)
            fields.AddRange(at.GetFields(OwnFields).Where(static field => field.IsDefined(typeof(InjectAttribute), false)));
        return injectedFields[type] = [.. fields];
    }

    sealed class Contract(Func<object?> factory)
    {
        bool isCreated;

        /// <summary>A factory that failed is run again at the next request; one that gave null is not.</summary>
        public object? Instance
        {
            get
            {
                if (isCreated) return field;
                field = factory();
                isCreated = true;
                return field;
            }
        }
    }
}
