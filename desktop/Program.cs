using System.CommandLine;
using Tolvix.Desktop;

var size = new Option<WindowSize?>("--size") { CustomParser = WindowSize.Parse, Description = "Width and height in pixels, such as 1280x720" };
var name = new Argument<string>("name") { Description = "A gallery entry" };

var file = new Argument<FileInfo>("file") { Description = "The PNG to write" };
var state = new Option<string?>("--state") { Description = "One of the entry's states" };
var after = new Option<double>("--after") { Description = "Seconds to let it run before drawing" };
var shot = new Command("shot", "Draws a gallery entry without a screen") { name, file, size, state, after };
shot.SetAction(result => Shot.Take(result.GetRequiredValue(name), result.GetRequiredValue(file), result.GetValue(size) ?? new WindowSize(2368, 1080), result.GetValue(state), result.GetValue(after)));

return new RootCommand("Tolvix") { shot }.Parse(args).Invoke();
