global using Core;
global using Core.Engine;
global using Core.Extension;
global using Core.Security;
global using Microsoft.Xna.Framework;
global using Tolvix.Engine;
global using Vostrel.Core;
global using Vostrel.Game;
global using Color = Microsoft.Xna.Framework.Color;

namespace Core { }

namespace Core.Engine { }

namespace Core.Extension { }

namespace Vostrel.Core { }

namespace Vostrel.Game { }
