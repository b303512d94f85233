global using Core.Extension;
global using Vostrel.Core;
global using Vostrel.Core.Extension;
