global using Core;
global using Core.Engine;
global using Core.Extension;
global using Core.Extension.SkeletonExtension;
global using Core.Network.NetworkApi.Wrapper;
global using Core.Security;
global using Microsoft.Xna.Framework;
global using Tolvix.Engine;
global using Vostrel.Core;
global using Vostrel.Core.Engine;
global using Vostrel.Core.Extension;
global using Vostrel.Core.TextReader;
global using Vostrel.Game;
global using Vostrel.Rules;
global using Color = Microsoft.Xna.Framework.Color;

namespace Vostrel.Game { }
