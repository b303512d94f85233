global using Microsoft.Xna.Framework;
global using Tolvix.Base;
global using Tolvix.Core;
global using Tolvix.Engine;
global using Tolvix.Protocol;
global using Color = Microsoft.Xna.Framework.Color;
