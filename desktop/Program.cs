using System.CommandLine;
using Tolvix.Desktop;
using Tolvix.Engine;

var size = new Option<WindowSize?>("--size") { CustomParser = WindowSize.Parse, Description = "Width and height in pixels, such as 1280x720" };
var language = new Option<string>("--lang") { Description = "Vietnamese or English", DefaultValueFactory = _ => "vi" };
language.AcceptOnlyFromAmong("vi", "en");
var name = new Argument<string>("name") { Description = "A gallery entry" };

var first = new Argument<string?>("name") { Arity = ArgumentArity.ZeroOrOne, Description = "The entry to begin with" };
var gallery = new Command("gallery", "Shows every screen, control and effect with sample data") { first, size, language };
gallery.SetAction(result => OpenGallery(result.GetValue(first), result.GetValue(size), result.GetRequiredValue(language)));

var file = new Argument<FileInfo>("file") { Description = "The PNG to write" };
var state = new Option<string?>("--state") { Description = "One of the entry's states" };
var after = new Option<double>("--after") { Description = "Seconds to let it run before drawing" };
var shot = new Command("shot", "Draws a gallery entry without a screen") { name, file, size, state, after, language };
shot.SetAction(result => Shot.Take(result.GetRequiredValue(name), result.GetRequiredValue(file), result.GetValue(size) ?? new WindowSize(2368, 1080), result.GetValue(state), result.GetValue(after), result.GetRequiredValue(language)));

var names = new Argument<string[]>("names") { Arity = ArgumentArity.OneOrMore, Description = "Gallery entries, or bare for the yardstick" };
var seconds = new Option<double>("--seconds") { DefaultValueFactory = _ => 5 };
var bench = new Command("bench", "Measures gallery entries without a screen") { names, seconds };
bench.SetAction(result => Bench.Run(result.GetRequiredValue(names), result.GetValue(seconds)));

var program = new RootCommand("Tolvix, a card table for friends") { gallery, shot, bench, Serve.Command(), size, language };
program.SetAction(result => OpenGallery(null, result.GetValue(size), result.GetRequiredValue(language)));
return program.Parse(args).Invoke();

static void OpenGallery(string? first, WindowSize? size, string language)
{
    Device.Language = language;
    var (width, height) = size ?? new WindowSize(1579, 720);
    using var window = new ProgramWindow("Tolvix", width, height, () => GalleryBrowser.Open(Entries.All, first), "app/icon");
    window.Run();
}
