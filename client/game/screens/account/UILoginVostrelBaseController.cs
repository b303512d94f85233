/*
 * Carries what the account forms share: fields, error labels, focus order and sending. OnStarted
 * wires the controls; Accept, or Enter with no empty field left below, then leads to
 * OnClickAccept. Derived forms extend that by calling the base to clear old errors, running their
 * checks and handing the request to Send, which brings a failure back to a label or an alert. The
 * outlets are nullable because a form need not have them all.
 */
namespace Tolvix.Game;

/// <summary>
/// The base of the forms about the service's own accounts. A form has those of the fields that it needs; each shows its
/// errors below itself. Enter goes on to the next empty field and at the end sends the form.
/// </summary>
public abstract class UILoginVostrelBaseController : UIController
{
    const int ShortestPassword = 6;

    [UIOutlet("@[Input] UserName", true)] TextInput? fieldUserName = null;
    [UIOutlet("@[Text] UserNameError", true)] Label? textUserNameErr = null;
    [UIOutlet("@[Input] Password", true)] TextInput? fieldPassword = null;
    [UIOutlet("@[Text] PasswordError", true)] Label? textPasswordErr = null;
    [UIOutlet("@[Input] PasswordRetype", true)] TextInput? fieldPasswordRetype = null;
    [UIOutlet("@[Text] PasswordRetypeError", true)] Label? textPasswordRetypeErr = null;
    [UIOutlet("@[Input] Email", true)] TextInput? fieldEmail = null;
    [UIOutlet("@[Text] EmailError", true)] Label? textEmailErr = null;
    [UIOutlet("@[Input] Code", true)] TextInput? fieldCode = null;
    [UIOutlet("@[Text] CodeError", true)] Label? textCodeErr = null;
    [UIOutlet("@[Button] Accept", true)] Button? btnAccept = null;
    [UIOutlet("@[Button] ForgotPassword", true)] Button? btnForgotPassword = null;
    [UIOutlet("@[Button] Back", true)] Button? btnBack = null;

    protected string UserName => fieldUserName?.Text ?? "";

    protected string Password => fieldPassword?.Text ?? "";

    protected string Email => fieldEmail?.Text ?? "";

    protected string Code => fieldCode?.Text ?? "";

    protected static GameApiServices ApiServices => GlobalApp.Resolve<GameApiServices>();

    /// <summary>
    /// This order decides where Enter goes next and which empty field gets the focus first. Missing
    /// fields drop out.
    /// </summary>
    IEnumerable<TextInput> Fields => new[] { fieldUserName, fieldEmail, fieldPassword, fieldPasswordRetype, fieldCode }.Where(static input => input.Exists())!;

    /// <summary>Shows an error under the field that its key names; an empty one clears them all. False when no field here is meant.</summary>
    public bool SetError(string? msg)
    {
        if (string.IsNullOrEmpty(msg))
        {
            foreach (var error in new[] { textUserNameErr, textPasswordErr, textPasswordRetypeErr, textEmailErr, textCodeErr })
                if (error.Exists()) error.Text = "";
            return true;
        }
        // The repeated password's keys name the password as well.
        var meant = msg.Contains(".password.retype.") ? textPasswordRetypeErr
            : msg.Contains(".email.") ? textEmailErr
            : msg.Contains(".username.") ? textUserNameErr
            : msg.Contains(".password.") ? textPasswordErr
            : msg.Contains(".otp.") ? textCodeErr
            : null;
        // A key can name a field that this form lacks. For example,
        // api.auth.vostrel.username.taken picks the user name's label; where that is missing,
        // false tells the caller to show the error elsewhere.
        if (!meant.Exists()) return false;
        meant.Text = LocalizationManager.I!.Get(msg);
        return true;
    }

    /// <summary>
    /// Takes the same path as the Back button, so an override of OnClickBack covers both.
    /// </summary>
    public override bool HandleBack()
    {
        OnClickBack();
        return true;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        if (btnBack.Exists()) btnBack.Clicked += OnClickBack;
        if (btnAccept.Exists()) btnAccept.Clicked += OnClickAccept;
        if (btnForgotPassword.Exists()) btnForgotPassword.Clicked += OnClickForgotPassword;
        // The loop variable is new in each pass, so each handler goes on from its own field.
        foreach (var field in Fields) field.Submitted += _ => GoOnFrom(field);
        ClearWhenMended(fieldUserName, textUserNameErr);
        ClearWhenMended(fieldPassword, textPasswordErr);
        ClearWhenMended(fieldPasswordRetype, textPasswordRetypeErr);
        ClearWhenMended(fieldEmail, textEmailErr);
        ClearWhenMended(fieldCode, textCodeErr);
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        SetError(null);
    }

    /// <summary>
    /// A form needs at least one field, since First throws on an empty sequence.
    /// </summary>
    protected override void OnAfterAppear() => (Fields.FirstOrDefault(static field => field.Text == "") ?? Fields.First()).Focus();

    /// <summary>The next person at this device must not find them.</summary>
    protected override void OnBeforeDisappear()
    {
        base.OnBeforeDisappear();
        // User name and e-mail stay. Whoever needs one of these three after the form has gone must
        // copy it before.
        foreach (var secret in new[] { fieldPassword, fieldPasswordRetype, fieldCode })
            if (secret.Exists()) secret.Text = "";
    }

    /// <summary>
    /// Derived forms call this before their checks, as it would wipe the errors those have set.
    /// </summary>
    protected virtual void OnClickAccept() => SetError(null);

    protected virtual void OnClickForgotPassword() { }

    protected virtual void OnClickBack() => HideThis();

    protected bool CheckUserName() => Check(UserName != "", LangCode.client_auth_vostrel_username_empty);

    /// <summary>
    /// The second test runs only if the first passes; otherwise an empty password would be reported
    /// as too short. Five characters fail and six pass.
    /// </summary>
    protected bool CheckPassword() =>
        Check(Password != "", LangCode.client_auth_vostrel_password_empty)
        && Check(Password.Length >= ShortestPassword, LangCode.client_auth_vostrel_password_short);

    /// <summary>
    /// Meant for forms that have the field: without it the text is null, which passes the first
    /// test and fails the second.
    /// </summary>
    protected bool CheckPasswordRetype() =>
        Check(fieldPasswordRetype?.Text != "", LangCode.client_auth_vostrel_password_retype_empty)
        && Check(fieldPasswordRetype?.Text == Password, LangCode.client_auth_vostrel_password_retype_missmatch);

    protected bool CheckEmail() =>
        Check(Email != "", LangCode.client_auth_vostrel_email_empty) && Check(Email.Contains('@'), LangCode.client_auth_vostrel_email_wrong);

    protected bool CheckCode()
    {
        // SetError finds the code's label only by keys with .otp. in them, so this writes to the
        // label directly and doesn't depend on the key's wording.
        if (Code == "" && textCodeErr.Exists()) textCodeErr.Text = LocalizationManager.I!.Get(LangCode.client_auth_vostrel_code_empty);
        return Code != "";
    }

    protected static void ShowError(string key) => UIAlertController.ShowAlert_LOC(LangCode.TITLE_ERROR, key, AlertButton.Ok);

    /// <summary>Sends a request while everything waits, and goes on with the answer. What fails is shown; the form stays.</summary>
    protected void Send<T>(Func<AsyncAction<Response<T>>> request, Action<T?> onSuccess) => Work(async () =>
    {
        var call = await request();
        // A failure code is first tried as a field's error and becomes an alert only when no label
        // here fits.
        if (call.TryGet(out var answer, out var code)) onSuccess(answer);
        else if (!SetError(code)) ShowError(code);
    });

    protected static void Work(Func<Task> work) => Busy.While(work, LangCode.client_auth_vostrel_exception).Forget();

    /// <summary>
    /// Any edit empties the label, whether or not the new text is valid; the next Accept checks
    /// again.
    /// </summary>
    static void ClearWhenMended(TextInput? field, Label? error)
    {
        if (field.Exists() && error.Exists()) field.Changed += _ => error.Text = "";
    }

    /// <summary>
    /// Success clears nothing; an older error goes by an edit or by the next Accept.
    /// </summary>
    bool Check(bool isFine, string error)
    {
        if (!isFine) SetError(error);
        return isFine;
    }

    void GoOnFrom(TextInput field)
    {
        // Only fields after the current one are considered. With the user name empty and the rest
        // filled, Enter in the e-mail field doesn't go back but accepts, and the form's own checks
        // then report the gap.
        if (Fields.SkipWhile(other => other != field).Skip(1).FirstOrDefault(static next => next.Text == "") is { } next) next.Focus();
        else OnClickAccept();
    }
}
