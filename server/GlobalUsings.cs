global using Tolvix.Engine;
global using Vostrel.Core;
