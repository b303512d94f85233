/*
 * Shows a product with its price and hands back the player's choice as a task. Ask makes the
 * dialog from its template, fills in the texts and returns the task of answer. The buttons and the
 * back key complete it through Close, which then destroys the dialog.
 */
namespace Tolvix.Core;

/// <summary>The local store's page: what it costs, and that nobody really pays.</summary>
public sealed class StoreDialog : UIResolver
{
    readonly TaskCompletionSource<ProductReceipt.Code> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

    [UIOutlet("@[Text] Product")] Label textProduct = null!;
    [UIOutlet("@[Text] Price")] Label textPrice = null!;
    [UIOutlet("@[Button] Pay")] Button pay = null!;
    [UIOutlet("@[Button] Cancel")] Button cancel = null!;

    /// <summary>Opens above everything else and gives the answer.</summary>
    public static Task<ProductReceipt.Code> Ask(SceneObject parent, string product, string price)
    {
        var dialog = Templates.Instantiate(nameof(StoreDialog), parent).Get<StoreDialog>()!;
        (dialog.textProduct.Text, dialog.textPrice.Text) = (product, price);
        return dialog.answer.Task;
    }

    protected override void OnCreated()
    {
        pay.Clicked += () => Close(ProductReceipt.Code.Success);
        cancel.Clicked += Cancel;
    }

    protected override void OnActivated() => World.Current.Keyboard.BackPressed += Cancel;

    /// <summary>
    /// Undoes OnActivated; otherwise the keyboard would keep calling a dialog that is gone.
    /// </summary>
    protected override void OnDeactivated() => World.Current.Keyboard.BackPressed -= Cancel;

    /// <summary>
    /// After Close this changes nothing, as the first answer stands. It counts when something else
    /// destroys the dialog: the caller then gets UserCancelled instead of waiting forever.
    /// </summary>
    protected override void OnDestroyed() => answer.TrySetResult(ProductReceipt.Code.UserCancelled);

    void Cancel() => Close(ProductReceipt.Code.UserCancelled);

    void Close(ProductReceipt.Code code)
    {
        answer.TrySetResult(code);
        Host.Destroy();
    }
}
