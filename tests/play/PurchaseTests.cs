/*
 * Checks purchases from the store's answer to the balance on the server. The constructor signs a
 * guest in and downloads the configuration, then Open builds the store wrapper and the payment
 * service on top of it. TestStore decides how a payment ends, and Notes records which messages
 * people would get. Tests call Initialize before they expect a purchase to succeed. Opening both
 * services again over the same store plays a restart of the program.
 */
using System.Reflection;

namespace Tolvix.Tests;

/// <summary>The purchase service between a store that a test decides for and the real server.</summary>
public sealed class PurchaseTests : PlayTest
{
    const int Vora260 = 3, Gold100K = 11, Gold10M = 15, StarterPack = 21;

    readonly TestStore store = new();
    readonly IPaymentActionHandler handler = DispatchProxy.Create<IPaymentActionHandler, Notes>();
    UnityIAPService wrapper;
    PaymentService payments;

    public PurchaseTests()
    {
        Assert.True(Await(Authentication.Login(LoginMode.GuestCreate, null, null)).IsSuccess);
        Await(GlobalApp.Resolve<IConfigAll>().DownloadLatestConfig(null));
        (wrapper, payments) = Open();
    }

    /// <summary>
    /// The proxy that DispatchProxy creates derives from Notes, so the handler can be cast back to
    /// reach its list.
    /// </summary>
    List<string> Told => ((Notes)(object)handler).Told;

    [Fact]
    public void Money_is_taken_for_what_arrives_and_people_are_told_of_everything_else()
    {
        // Before Initialize a purchase gives null, which accounts for the first message in the
        // list at the end.
        Assert.Null(Buy(Vora260));
        Assert.True(Await(payments.Initialize()));

        var vora = Balance().vora;
        Assert.Equal([new ShopProductItem(ItemIds.Vora, 260)], Buy(Vora260)!.ResShopPurchaseResult!.Items);
        // No pending purchase may be left, or the same payment could be restored later.
        Assert.Equal((vora + 260, 0), (Balance().vora, Await(wrapper.GetPendingPurchases()).Length));

        foreach (var answer in (ProductReceipt.Code[])[ProductReceipt.Code.UserCancelled, ProductReceipt.Code.PaymentDeclined])
        {
            store.Answer = answer;
            Assert.Null(Buy(Vora260));
        }
        Assert.Null(Buy(999));
        Assert.NotNull(Buy(Gold100K));
        // 260 Vora came in and Gold100K cost 10, hence 250 more than at the start. The cancelled,
        // declined and unknown purchases changed nothing.
        Assert.Equal(vora + 250, Balance().vora);
        Assert.Null(Buy(Gold10M));
        // Distinct keeps the first of each message in order, so this list shows when a message
        // first came but not how often.
        Assert.Equal(["ShowStoreWasNotInit ShopConfigNotReady", "ShowIAPConfirmationSuccess", "ShowFailedToPurchaseIAP", "ShowFailedToPurchaseIAPWithRedirect 3", "ShowNoProductFoundOnCurrentConfig 999", "ShowSuccessPurchaseInternalProduct", "ShowFailedToPurchaseInternal"], Told.Distinct());
    }

    [Fact]
    public void Only_who_began_a_purchase_gets_its_receipt()
    {
        Await(payments.Initialize());
        // With Hold set, the first payment stays open inside AskToPay until the test releases it.
        store.Hold = new();
        var (first, second) = (wrapper.Purchase("vora.260", ""), wrapper.Purchase("vora.50", ""));
        // The second purchase is answered while the first is still held, so it is turned away
        // rather than queued.
        Assert.Equal(ProductReceipt.Code.ExistingPurchasePending, Await(second).Status);
        store.Hold.SetResult();
        Assert.Equal(("vora.260", ProductReceipt.Code.Success), (Await(first).Id, first.Result.Status));
    }

    [Theory]
    [InlineData("api/transactions/{id}/validate", "api.server.error")]
    [InlineData("api/transactions/{id}", "api.server.error")]
    public void What_was_paid_and_did_not_arrive_is_restored_once(string broken, string code)
    {
        // The two cases break different requests, the validation and the reading of the
        // transaction. In both the store has taken the payment, but Buy gives null and the
        // purchase stays open.
        Await(payments.Initialize());
        Server.Tests.Faults.Refuse(broken, code);
        Assert.Null(Buy(StarterPack));

        Assert.True(payments.HasOpenPurchase);

        // The program ends here, and the store remembers.
        (wrapper, payments) = Open();
        Await(payments.Initialize());
        // The new wrapper has to find the purchase without help from the old one, and it may take
        // a few tries until it is listed.
        Await(() => Await(wrapper.GetPendingPurchases()).Length == 1);
        Assert.Single(Play(payments.RestorePendingPurchase()).restored);
        Assert.False(payments.HasOpenPurchase);
        // A second restore finds nothing, and the single shop mail below shows that the goods were
        // sent once.
        Assert.Empty(Play(payments.RestorePendingPurchase()).restored);
        Assert.Single(Await(GlobalApp.Resolve<GameApiServices>().MailsGetRequest(new() { limit = 10 })).Result!.Object!.items!, static mail => mail.source == "shop");
    }

    (UnityIAPService, PaymentService) Open()
    {
        // Both services get the same handler, so Told collects the messages of either, also across
        // a restart.
        var wrapper = new UnityIAPService(new LocalPlatformStore(store), handler);
        return (wrapper, new PaymentService(new GameShopConfigProvider(), wrapper, handler, new PaymentServer()));
    }

    /// <summary>
    /// Gives null for a purchase that did not succeed, whatever the reason. The reason has to be
    /// read from Told.
    /// </summary>
    PurchaseResult? Buy(int product)
    {
        var purchase = payments.Purchase(product, false, []);
        Play(purchase);
        return purchase.Result;
    }

    /// <summary>The service waits a while before it asks again.</summary>
    T Play<T>(Task<T> work)
    {
        Await(() =>
        {
            // Game time moves on by 5 ms a round, but just while no request is under way, so the
            // service's own pauses pass without time running on during an answer.
            if (!IsServerAsked) World.Step(0.005);
            return work.IsCompleted;
        });
        return work.Result;
    }

    /// <summary>
    /// Asks the server for the wallet each time, so the numbers don't depend on what the client
    /// remembers.
    /// </summary>
    UserWallet Balance() => Await(GlobalApp.Resolve<GameApiServices>().MeWalletRequest(new())).Result!.Object!.wallet!;

    /// <summary>Notes what people would be told.</summary>
    public class Notes : DispatchProxy
    {
        public List<string> Told { get; } = [];

        /// <summary>
        /// Notes the method's name and its first argument if that is a string or an int, as in
        /// "ShowFailedToPurchaseIAPWithRedirect 3". Otherwise TrimEnd removes the blank that is
        /// left. A method that returns neither Task nor a type that Task&lt;bool&gt; fits would
        /// fail when the proxy casts the result.
        /// </summary>
        protected override object Invoke(MethodInfo? method, object?[]? arguments)
        {
            Told.Add($"{method!.Name} {(arguments is [string or int, ..] ? arguments[0] : "")}".TrimEnd());
            return method.ReturnType == typeof(Task) ? Task.CompletedTask : Task.FromResult(false);
        }
    }

    sealed class TestStore : IStoreDialog
    {
        public ProductReceipt.Code Answer = ProductReceipt.Code.Success;
        public TaskCompletionSource? Hold;

        public async Task<ProductReceipt.Code> AskToPay(string sku)
        {
            if (Hold != null) await Hold.Task;
            return Answer;
        }

        public Task TellPaidBefore(string sku) => Task.CompletedTask;
    }
}
