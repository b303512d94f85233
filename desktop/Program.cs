/*
 * Reads the command line and runs one verb, or the game itself when no verb is given. Options such
 * as size and language are single objects that several commands share, and each action asks the
 * parse result for their values. Building the commands opens nothing; the chosen action runs in
 * Invoke at the end, which gives the exit code. The game and the gallery go through OpenWindow,
 * whereas shot and bench draw without a screen.
 */
using System.CommandLine;
using System.CommandLine.Parsing;
using Tolvix.Desktop;
using Tolvix.Engine;
using Tolvix.Core;
using Tolvix.Game;

Device.FixCulture();
Device.JoinConsole();

var size = new Option<WindowSize?>("--size") { CustomParser = WindowSize.Parse, Description = "Width and height in pixels, such as 1280x720" };
var language = new Option<string>("--lang") { Description = "Vietnamese or English" };
language.AcceptOnlyFromAmong("vi", "en");
var name = new Argument<string>("name") { Description = "A gallery entry" };

var first = new Argument<string?>("name") { Arity = ArgumentArity.ZeroOrOne, Description = "The entry to begin with" };
var gallery = new Command("gallery", "Shows every screen, control and effect with sample data") { first, size, language };
gallery.SetAction(result => OpenWindow(() => OpenGallery(result, result.GetValue(first))));

var file = new Argument<FileInfo>("file") { Description = "The PNG to write" };
var state = new Option<string?>("--state") { Description = "One of the entry's states" };
var after = new Option<double>("--after") { Description = "Seconds to let it run before drawing; by then most things have appeared", DefaultValueFactory = _ => 1 };
var shot = new Command("shot", "Draws a gallery entry without a screen") { name, file, size, state, after, language };
shot.SetAction(result =>
{
    // The language is static state, so it is set before the entry opens.
    SpeakLanguage(result);
    return Shot.Take(result.GetRequiredValue(name), result.GetRequiredValue(file), result.GetValue(size) ?? new WindowSize(2368, 1080), result.GetValue(state), result.GetValue(after));
});

var names = new Argument<string[]>("names") { Arity = ArgumentArity.OneOrMore, Description = "Gallery entries, or bare for the yardstick" };
var seconds = new Option<double>("--seconds") { DefaultValueFactory = _ => 5 };
var bench = new Command("bench", "Measures gallery entries without a screen") { names, seconds, size };
bench.SetAction(result => Bench.Run(result.GetRequiredValue(names), result.GetValue(seconds), result.GetValue(size) ?? new WindowSize(1280, 720)));

var server = new Option<Uri?>("--server") { CustomParser = ReadAddress, Description = "Another server than this machine's, such as http://192.168.1.20:5080" };
var profile = new Option<string>("--profile") { Description = "Keeps a second player apart", DefaultValueFactory = _ => "player" };
// The name becomes a folder under profiles, so separators and dots are refused. Play appends -2,
// -3 and so on while a folder is taken, which fits the same rule.
profile.Validators.Add(static result =>
{
    if (result.GetValueOrDefault<string>() is not { } name || name == "" || name.Any(static letter => !char.IsLetterOrDigit(letter) && letter is not ('-' or '_')))
        result.AddError("A profile's name has letters, digits, - and _ only");
});
var resources = new Option<ResourceMode>("--resources") { Description = "Takes templates, sounds and animations from packs: of the server, or beside the program" };
var program = new RootCommand("Tolvix, a card table for friends") { gallery, shot, bench, Pack.Command(), Serve.Command(), server, profile, size, language, resources };
// An address on the command line wins over server.txt; without either, Play gets null and uses
// this machine's server. The language stays null unless --lang was given, which keeps no wish
// apart from a wish for Vietnamese.
program.SetAction(result => OpenWindow(() => Play.Run(
    result.GetValue(server)?.AbsoluteUri ?? ReadOwnAddress(),
    result.GetRequiredValue(profile),
    result.GetValue(size),
    result.GetValue(resources),
    result.GetResult(language) != null ? LanguageOf(result) : null)));
// Whoever runs for long hears for itself that it shall stop, and takes the time to do so in order.
return program.Parse(args).Invoke(new InvocationConfiguration { ProcessTerminationTimeout = null });

// Without a display the action doesn't run and the exit code is 1.
int OpenWindow(Action open)
{
    if (ProgramWindow.HasDisplay)
    {
        open();
        return 0;
    }
    Console.Error.WriteLine("There is no display to open a window on.");
    return 1;
}

void OpenGallery(ParseResult result, string? first)
{
    SpeakLanguage(result);
    using var window = new ProgramWindow("Tolvix", result.GetValue(size), () => GalleryBrowser.Open(Entries.All, first), "app/icon");
    window.Show();
}

void SpeakLanguage(ParseResult result) => SampleApp.Language = LanguageOf(result);

// Without --lang the value is null, which gives Vietnamese.
Language LanguageOf(ParseResult result) => result.GetValue(language) == "en" ? Language.English_Us : Language.Vietnamese;

// The added error keeps the command's action from running, so the null returned with it goes
// unused.
static Uri? ReadAddress(ArgumentResult result)
{
    var text = result.Tokens[0].Value;
    if (FindAddress(text) is { } address) return address;
    result.AddError($"{text} is no server's address. It looks like http://192.168.1.20:5080");
    return null;
}

// A copy for friends can say in a file beside the program where they play. Whoever double-clicks reads complaints only in
// the window, which says that nobody answers there, so what is no address goes there too.
static string? ReadOwnAddress()
{
    // A missing or blank file gives null. Text without a scheme is read as http, so a bare host
    // and port is enough.
    var file = Path.Combine(AppContext.BaseDirectory, "server.txt");
    return File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 } text ? FindAddress(text)?.AbsoluteUri ?? text : null;
}

// People write 192.168.1.20:5080.
static Uri? FindAddress(string text) =>
    Uri.TryCreate(text.Contains("://") ? text : "http://" + text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" ? address : null;
