/*
 * Checks how GlobalApp hands out services. App.Serve binds a type to an object or a factory,
 * Resolve returns what is bound, and Inject fills the marked fields of an object that already
 * exists. The small types at the top are there only to be served or injected.
 */
namespace Tolvix.Tests;

public sealed class GlobalAppTests : ClientTest
{
    interface IGreeter;

    sealed class Greeter : IGreeter;

    class Screen
    {
        /// <summary>
        /// Private to the base class and readonly: reflection on ShopScreen doesn't list it, so
        /// injection has to climb to the base type.
        /// </summary>
        [Inject] readonly IGreeter? greeter = null;
        /// <summary>
        /// Nothing is bound for string, and a field without a service keeps the value it had.
        /// </summary>
        [Inject] readonly string unserved = "kept";
        public IGreeter? Greeter => greeter;
        public string Unserved => unserved;
    }

    sealed class ShopScreen : Screen
    {
        [Inject] public ITime? Time = null;
    }

    [Fact]
    public void The_first_binding_serves_and_is_made_once_on_request()
    {
        var made = 0;
        App.Serve<IGreeter, Greeter>(() => { made++; return new Greeter(); });
        // A second binding for the same type is ignored. Even in the mode that isn't lazy its
        // factory must not run, or the exception would end the test here.
        App.Serve<IGreeter, Greeter>(() => throw new InvalidOperationException(), GlobalApp.Mode.NoneLazy);
        Assert.Equal(0, made);
        Assert.Same(GlobalApp.Resolve<IGreeter>(), GlobalApp.Resolve(typeof(IGreeter)));
        Assert.Equal(1, made);
        // A type without a binding gives null, not an exception.
        Assert.Null(GlobalApp.Resolve<IDisposable>());
    }

    [Fact]
    public void A_factory_that_failed_is_tried_again()
    {
        var fails = true;
        App.Serve<IGreeter, Greeter>(() => fails ? throw new InvalidOperationException() : new Greeter());
        Assert.Throws<InvalidOperationException>(() => GlobalApp.Resolve<IGreeter>());
        // The failure isn't remembered: the binding stays, and the next Resolve runs the factory
        // again.
        fails = false;
        Assert.NotNull(GlobalApp.Resolve<IGreeter>());
    }

    [Fact]
    public void Injection_fills_marked_fields_of_the_class_and_its_bases()
    {
        App.Serve<IGreeter>(new Greeter());
        var screen = new ShopScreen();
        GlobalApp.Inject(screen);
        Assert.NotNull(screen.Greeter);
        Assert.NotNull(screen.Time);
        Assert.Equal("kept", screen.Unserved);
    }
}
